#pragma once

#include "Engine/Core/Event.h"
#include "InAppPurchase.h"
#include "QorCore/Components/QorBehaviour.h"
#include "QorCore/Language/TextKey.h"
#include "Support/Enum.h"

namespace GameLogic {
class PurchasePayload;
}

namespace Client {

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

/// Sells for real money. There is no store yet, so it offers nothing.
class InAppPurchasesManager final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(InAppPurchasesManager, QorCore::QorBehaviour);

public:
    Client::PurchasingStatus PurchasingStatus() const { return PurchasingStatus::PurchasingUnavailable; }
    bool CanMakePurchases() const { return PurchasingStatus() == PurchasingStatus::Ok; }
    bool PurchaseInProgress() const { return false; }
    /// What is being bought; null when nothing is.
    const GameLogic::ProductDefinitionId* PurchaseInProgressConfigId() const { return nullptr; }

    /// Null for a product that the store doesn't have.
    const InAppPurchase* GetInAppPurchase(const GameLogic::ProductDefinitionId& product) const;
    bool ProductAvailableForPurchase(const GameLogic::ProductDefinitionId& product) const
    {
        return GetInAppPurchase(product) != nullptr;
    }
    /// An empty text for a product that the store doesn't have.
    QorCore::TextKey GetFormattedPrice(const GameLogic::ProductDefinitionId& product) const;

    void Purchase(const GameLogic::ProductDefinitionId& product, const GameLogic::PurchasePayload* payload = nullptr);

    /// By which the store knows the product.
    static std::string GetStoreProductId(const GameLogic::ProductDefinitionId& product);

    /// The store's list has come or changed.
    Engine::Event<> OnInAppPurchasesReceived;
    /// Whether something is being bought has changed.
    Engine::Event<> OnPurchasingStatusChanged;
};

} // namespace Client
