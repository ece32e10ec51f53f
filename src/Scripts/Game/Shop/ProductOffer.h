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

/// The price of a product, and whether it can be bought now.
struct ProductOffer {
    /// Empty until the store has sent it.
    QorCore::TextKey CostText;
    /// Yellow for gems, green for tokens and for real money.
    GenericButtonStyle PriceStyle {};
    bool IsBuyButtonInteractable = false;
    /// The store has not answered yet.
    bool IsLoading = false;
    /// The store is busy with a purchase.
    bool IsPurchaseInProgress = false;
    /// Why the button is disabled; empty when it isn't.
    std::string IsNotAvailableTextKey;

    static ProductOffer Of(const Support::Ref<const GameLogic::ProductDefinition>& product,
        const GameLogic::GameProgress& progress, const ActivityManager& screens, const InAppPurchasesManager& store);

    /// The rules' answer, also about a product that an update has taken away while a screen still shows it.
    static GameLogic::OperationResult CanPurchase(
        const GameLogic::ProductDefinition& product, const GameLogic::GameProgress& progress);
    /// The number of cards or units in it.
    static QorCore::TextKey GetAmountText(const GameLogic::ProductDefinition& product);

    friend bool operator==(const ProductOffer&, const ProductOffer&) = default;
};

} // namespace Client
