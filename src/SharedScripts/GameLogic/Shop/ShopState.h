#pragma once

#include "GameLogic/Bag.h"
#include "GameLogic/Cards/CardInstance.h"
#include "GameLogic/OperationResult.h"
#include "GameLogic/ProgressPointer.h"
#include "GameLogic/Shop/ProductPlacement.h"
#include "GameLogic/Shop/ProductPurchaseData.h"
#include "Support/IRandom.h"
#include "Support/IndexedDictionary.h"
#include "Support/Part.h"

namespace GameLogic {

class CardPackProductDefinition;
class ForcedCardPackResultConfiguration;
class GameTimer;
class ProductDefinition;
class PurchaseProductOperation;
class PurchaseProductWithRandomOperation;
class ServerRandom;
class ShopConfiguration;

/// The starter offer of each player: not started, running, or bought.
class StarterOfferState final : public IProductPlacement {
public:
    Part<GameTimer> Timer;
    bool Purchased = false;

    void Init(GameProgress& progress, bool firstTime);
    void Activate();
    void MarkPurchase();

    std::string PlacementId() const override;
    int64_t ExpiresAt() const override;
    bool IsSoldOut(const ProductPurchaseData*, int64_t) const override { return Purchased; }

    static JsonInfo GetJsonInfo();

private:
    ProgressPointer _progress;
};

/// The latest purchases, and the checks before new ones.
class ShopState {
public:
    static constexpr std::string_view StarterOfferId = "starter_offer";

    void Init(GameProgress& progress, bool firstTime);

    // Products on sale.

    /// None unless the offer is running. Its product can be bought at other times, too; the screens enforce the timer.
    Ref<const GameTimer> ActiveStarterOfferTimer() const;
    OperationResult CanPurchaseProduct(const ProductDefinitionId& productId) const;
    bool IsProductAvailableInShop(const ProductDefinition& definition) const
    {
        return bool(GetProductPlacement(definition));
    }
    /// None for a product that is not sold at the moment.
    Ref<const IProductPlacement> GetProductPlacement(const ProductDefinition& definition) const;
    bool IsSoldOut(const ProductDefinition& definition) const;
    /// Whether the product was bought in exactly that second of server time, as far as this is stored.
    bool WasPurchasedAt(const ProductDefinitionId& productId, int64_t time) const;

    // Changes.

    void PurchaseProduct(PurchaseProductOperation& operation);
    void PurchaseProductWithRandom(PurchaseProductWithRandomOperation& operation);
    void TriggerStarterOffer();

    /// True while a product paid with real money is delivered: its gems count as paid ones.
    bool ApplyingRealMoneyPurchase = false;

    static JsonInfo GetJsonInfo();

private:
    using CardList = List<Ref<const CardInstance>>;

    const ShopConfiguration& ShopConfig() const;
    void ApplyPurchase(PurchaseProductOperation& operation, const Ref<ServerRandom>& random);
    void RemoveExpiredProductData();
    /// Returns what the player received.
    Bag DeliverProduct(const Ref<ProductDefinition>& product, const Ref<ServerRandom>& random);
    void DeductCost(const ProductDefinition& product);
    CardList OpenCardPack(const CardPackProductDefinition& pack, IRandom& random);
    /// The fixed cards of the next pack that is paid with its token, if any.
    Ref<ForcedCardPackResultConfiguration> GetForcedCardPackResultIfNeeded(const CardPackProductDefinition& pack) const;

    ProgressPointer _progress;

    IndexedDictionary<ProductDefinitionId, Ref<ProductPurchaseData>> _recentPurchases;
    Part<StarterOfferState> _starterOfferState;
    // Numbers of packs paid with a token.
    int _basicCommonCardTokensSpent = 0;
    int _basicUncommonCardTokensSpent = 0;
};

} // namespace GameLogic
