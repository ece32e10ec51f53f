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

/// Whether a purchase may start now, or why not.
DEFINE_ENUM(PurchasingStatus, Ok, Uninitialized, NoProductsAvailable, PurchasingUnavailable, InitializationError,
    NoServerConnection, Embargoed, NoGameProgress, OnboardingNotCompleted);

/// Purchases for real money: the store's offers, the purchase in progress, messages about it, and the delivery.
class InAppPurchasesManager final : public QorCore::QorBehaviour, public IAppStoreListener {
    DESCRIBED_CLASS(InAppPurchasesManager, QorCore::QorBehaviour);

public:
    static constexpr std::string_view StoreProductPrefix = "lark_";

    void Initialize() override;

    Client::PurchasingStatus PurchasingStatus() const;
    bool CanMakePurchases() const { return PurchasingStatus() == PurchasingStatus::Ok; }
    bool PurchaseInProgress() const { return _purchaseInProgressConfigId.has_value(); }
    /// The product being bought, or null.
    const GameLogic::ProductDefinitionId* PurchaseInProgressConfigId() const
    {
        return _purchaseInProgressConfigId ? &*_purchaseInProgressConfigId : nullptr;
    }
    /// Whether a delivery is not acknowledged yet. The account must not be changed meanwhile.
    bool IsDelivering() const { return _deliveries && _deliveries->HasBegun(); }
    /// Set by the sign-in. While it returns true no delivery begins, because the account may change at any moment.
    std::function<bool()> IsAccountChanging = [] { return false; };

    /// Null if the store doesn't offer it.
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
    /// Empty if the store doesn't offer it.
    QorCore::TextKey GetFormattedPrice(const GameLogic::ProductDefinitionId& product) const;

    void Purchase(const GameLogic::ProductDefinitionId& product, const GameLogic::PurchasePayload* payload = nullptr);

    // The store's ids of products.

    static std::string GetStoreProductId(const GameLogic::ProductDefinitionId& product);
    static GameLogic::ProductDefinitionId GetProductDefinitionId(const std::string& storeProductId);

    /// The list of products was received or has changed.
    Engine::Event<> OnInAppPurchasesReceived;
    /// PurchaseInProgress has changed.
    Engine::Event<> OnPurchasingStatusChanged;

    // Events of the store.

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

    /// Without a product, no purchase is in progress any more.
    void UpdatePurchaseInProgress(std::optional<GameLogic::ProductDefinitionId> product);
    /// Ends the purchase in progress if it is for this product.
    void EndPurchaseOf(const GameLogic::ProductDefinitionId& product);
    PurchaseDeliveries::Moment WhatMayBeDelivered() const;
    void OnDelivered(const InAppPurchaseData& purchase, bool isToldAgain);
    void OnDelayed(const InAppPurchaseData& purchase, const std::string& reason);

    // Messages. A name is the last part of a text key.

    void ShowPurchaseStatusMessage(
        const GameLogic::ProductDefinitionId& product, const std::string& name, const QorCore::TextKey& message);
    /// In its turn.
    void TellAbout(const GameLogic::ProductDefinitionId& product, const std::string& name,
        const GameLogic::TransactionId& transaction = {});

    Engine::Handle<IAppStore> _store;
    InitializationResult _initializationResult = InitializationResult::Uninitialized;
    Support::IndexedDictionary<GameLogic::ProductDefinitionId, InAppPurchase> _purchases;
    std::unique_ptr<PurchaseDeliveries> _deliveries;
    /// What the last message was about.
    GameLogic::ProductDefinitionId _toldProduct;
    std::optional<GameLogic::ProductDefinitionId> _purchaseInProgressConfigId;
    /// When the store must have answered, in seconds of play. None once it has.
    std::optional<double> _answerDue;

    Engine::Handle<ActivityManager> _activityManager;
    Engine::Handle<AnalyticsManager> _analyticsManager;
    Engine::Handle<ConfigurationManager> _configurationManager;
    Engine::Handle<GameProgressManager> _gameProgressManager;
    Engine::Handle<GameServicesManager> _gameServicesManager;
    Engine::Handle<ServerConnector> _serverConnector;
};

} // namespace Client
