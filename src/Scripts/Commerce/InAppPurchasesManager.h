#pragma once

#include "InAppPurchase.h"
#include "QorCore/Components/QorBehaviour.h"
#include "QorCore/Language/TextKey.h"

namespace Client {

/// Sells for real money. There is no store yet, so it offers nothing.
class InAppPurchasesManager final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(InAppPurchasesManager, QorCore::QorBehaviour);

public:
    bool CanMakePurchases() const { return false; }
    bool PurchaseInProgress() const { return false; }

    /// Null for a product that the store doesn't have.
    const InAppPurchase* GetInAppPurchase(const GameLogic::ProductDefinitionId& product) const;
    /// An empty text for a product that the store doesn't have.
    QorCore::TextKey GetFormattedPrice(const GameLogic::ProductDefinitionId& product) const;

    void Purchase(const GameLogic::ProductDefinitionId& product);

    /// By which the store knows the product.
    static std::string GetStoreProductId(const GameLogic::ProductDefinitionId& product);
};

} // namespace Client
