#pragma once

#include "CommonUI/Styles/UiStyles.h"
#include "QorCore/Language/TextKey.h"
#include "Support/Ref.h"

namespace GameLogic {

class GameProgress;
class ProductDefinition;
enum class OperationResult;

} // namespace GameLogic

namespace Client {

class ActivityManager;
class InAppPurchasesManager;

/// What a product costs now, and whether the player can have it.
struct ProductOffer {
    /// Empty as long as the store doesn't tell.
    QorCore::TextKey CostText;
    /// Yellow for gems, green for tokens and for real money.
    GenericButtonStyle PriceStyle {};
    bool IsBuyButtonInteractable = false;
    /// The store hasn't said yet what it sells.
    bool IsLoading = false;
    /// The store is busy with a purchase.
    bool IsPurchaseInProgress = false;
    /// Why the button is deaf; empty when it isn't.
    std::string IsNotAvailableTextKey;

    static ProductOffer Of(const Support::Ref<const GameLogic::ProductDefinition>& product,
        const GameLogic::GameProgress& progress, const ActivityManager& screens, const InAppPurchasesManager& store);

    /// The rules' answer, also about a product that an update has taken away while a screen still shows it.
    static GameLogic::OperationResult CanPurchase(
        const GameLogic::ProductDefinition& product, const GameLogic::GameProgress& progress);
    /// How much there is in it.
    static QorCore::TextKey GetAmountText(const GameLogic::ProductDefinition& product);

    friend bool operator==(const ProductOffer&, const ProductOffer&) = default;
};

} // namespace Client
