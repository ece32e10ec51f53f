#pragma once

#include "Engine/Core/Handle.h"
#include "Engine/Core/Routine.h"
#include "IAppStore.h"
#include "PurchaseDeliveries.h"
#include "QorCore/Components/QorBehaviour.h"
#include "QorCore/Language/TextKey.h"
#include "Support/IndexedDictionary.h"

namespace GameLogic {
class PurchasePayload;
}

namespace Client {

class ActivityManager;
class AnalyticsManager;
class ConfigurationManager;
class GameProgressManager;
class GameServicesManager;
class ServerConnector;

/// Whether a purchase may start now, and why not.
enum class PurchasingStatus {
    Ok,
    Uninitialized,
    NoProductsAvailable,
    PurchasingUnavailable,
    InitializationError,
    NoServerConnection,
    Embargoed,
    NoGameProgress,
    OnboardingNotCompleted,
};
ENUM_NAMES(PurchasingStatus, Ok, Uninitialized, NoProductsAvailable, PurchasingUnavailable, InitializationError,
    NoServerConnection, Embargoed, NoGameProgress, OnboardingNotCompleted)

/// Sells for real money: knows what the store offers, buys one thing at a time, tells the player what became of it, and
/// sees to it that he gets what he paid for.
class InAppPurchasesManager final : public QorCore::QorBehaviour, public IAppStoreListener {
    DESCRIBED_CLASS(InAppPurchasesManager, QorCore::QorBehaviour);

public:
    static constexpr std::string_view StoreProductPrefix = "lark_";

    void Initialize() override;

    Client::PurchasingStatus PurchasingStatus() const;
    bool CanMakePurchases() const { return PurchasingStatus() == PurchasingStatus::Ok; }
    bool PurchaseInProgress() const { return _purchaseInProgressConfigId.has_value(); }
    /// What is being bought; null when nothing is.
    const GameLogic::ProductDefinitionId* PurchaseInProgressConfigId() const
    {
        return _purchaseInProgressConfigId ? &*_purchaseInProgressConfigId : nullptr;
    }
    /// Whether something that was paid for is on its way into the player's account, which must not change meanwhile.
    bool IsDelivering() const { return _deliveries && _deliveries->HasBegun(); }
    /// Whoever changes accounts says when the next one may come at any moment. Nothing sets out then.
    std::function<bool()> IsAccountChanging = [] { return false; };

    /// Null for a product that the store doesn't have.
    const InAppPurchase* GetInAppPurchase(const GameLogic::ProductDefinitionId& product) const
    {
        return _purchases.TryGetValue(product);
    }
    bool ProductAvailableForPurchase(const GameLogic::ProductDefinitionId& product) const
    {
        return GetInAppPurchase(product) != nullptr;
    }
    bool CanBuy(const GameLogic::ProductDefinitionId& product) const
    {
        return CanMakePurchases() && ProductAvailableForPurchase(product);
    }
    /// An empty text for a product that the store doesn't have.
    QorCore::TextKey GetFormattedPrice(const GameLogic::ProductDefinitionId& product) const;

    void Purchase(const GameLogic::ProductDefinitionId& product, const GameLogic::PurchasePayload* payload = nullptr);

    // By which names the store knows the products.

    static std::string GetStoreProductId(const GameLogic::ProductDefinitionId& product);
    static GameLogic::ProductDefinitionId GetProductDefinitionId(const std::string& storeProductId);

    /// The store's list has come or changed.
    Engine::Event<> OnInAppPurchasesReceived;
    /// Whether something is being bought has changed.
    Engine::Event<> OnPurchasingStatusChanged;

    // What the store says.

    void OnInitialized(const InAppPurchases& purchases) override;
    void OnInitializationError(InitializationResult result) override;
    void OnProductsUpdated(const InAppPurchases& purchases) override;
    void ProcessPurchase(const InAppPurchaseData& purchase) override;
    bool IsPurchaseProcessing(const GameLogic::TransactionId& transaction) const override;
    void OnPurchaseDeferred(const GameLogic::ProductDefinitionId& product) override;
    void OnPurchaseFailed(const GameLogic::ProductDefinitionId& product, const std::string& errorId,
        bool isCancelledByUser, bool isUnknownError) override;

protected:
    void OnFrame() override;

private:
    Engine::Routine OpenStore();
    IAppStore::ProductIds ActiveRealMoneyProducts() const;
    void SetPurchases(const InAppPurchases& purchases);
    void FetchNewProducts();

    /// None when nothing is being bought any more.
    void UpdatePurchaseInProgress(std::optional<GameLogic::ProductDefinitionId> product);
    /// There is news of the product.
    void EndPurchaseOf(const GameLogic::ProductDefinitionId& product);
    PurchaseDeliveries::Moment WhatMayBeDelivered() const;
    void OnDelivered(const InAppPurchaseData& purchase, bool isToldAgain);
    void OnDelayed(const InAppPurchaseData& purchase, const std::string& reason);

    // Messages. Their names end text keys.

    void ShowPurchaseStatusMessage(
        const std::string& name, const QorCore::TextKey& message, const GameLogic::ProductDefinitionId& product = {});
    /// As soon as it disturbs nobody, unless it is out of date by then.
    void TellAbout(const GameLogic::ProductDefinitionId& product, const std::string& name,
        const GameLogic::TransactionId& transaction = {});
    void EndMessageAbout(const GameLogic::ProductDefinitionId& product);

    Engine::Handle<IAppStore> _store;
    InitializationResult _initializationResult = InitializationResult::Uninitialized;
    Support::IndexedDictionary<GameLogic::ProductDefinitionId, InAppPurchase> _purchases;
    std::unique_ptr<PurchaseDeliveries> _deliveries;
    std::optional<GameLogic::ProductDefinitionId> _purchaseInProgressConfigId;
    /// In seconds of play: when the store has been silent for too long.
    double _answerDeadline = 0;
    /// The last message about each product that still counts.
    Support::IndexedDictionary<GameLogic::ProductDefinitionId, std::string> _messages;
    /// The product that the last message on show was about; none for one about the store.
    GameLogic::ProductDefinitionId _shownProduct;

    Engine::Handle<ActivityManager> _activityManager;
    Engine::Handle<AnalyticsManager> _analyticsManager;
    Engine::Handle<ConfigurationManager> _configurationManager;
    Engine::Handle<GameProgressManager> _gameProgressManager;
    Engine::Handle<GameServicesManager> _gameServicesManager;
    Engine::Handle<ServerConnector> _serverConnector;
};

} // namespace Client
