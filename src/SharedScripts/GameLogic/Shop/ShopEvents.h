/*
 * Carries what happened in the shop to the receivers of progress events, which can tell the events
 * apart by Type. ShopState records a purchase after its content was delivered but before the cost
 * is deducted, and an offer after its timer was started. The constructors take their data by value
 * and move it into the event.
 */
#pragma once

#include "GameLogic/Bag.h"
#include "GameLogic/Cards/CardInstance.h"
#include "GameLogic/GameProgressEvent.h"

namespace GameLogic {

class ProductDefinition;

// Cards is empty for products other than card packs. For a pack it holds the forced cards first,
// then the drawn ones.
class ProductPurchasedEvent final : public GameProgressEvent {
public:
    ProductPurchasedEvent(
        Ref<const GameLogic::ProductDefinition> productDefinition, List<Ref<const CardInstance>> cards)
        : ProductDefinition(std::move(productDefinition)), Cards(std::move(cards))
    {
    }

    // The member has the same name as its class, so the type needs the namespace here.
    Ref<const GameLogic::ProductDefinition> ProductDefinition;
    /// The cards of a card pack.
    List<Ref<const CardInstance>> Cards;

    GameProgressEventType Type() const override { return GameProgressEventType::ProductPurchased; }
};

class VideoAdsRewardsReceivedEvent final : public GameProgressEvent {
public:
    explicit VideoAdsRewardsReceivedEvent(Bag itemsReceived) : ItemsReceived(std::move(itemsReceived)) { }

    Bag ItemsReceived;

    GameProgressEventType Type() const override { return GameProgressEventType::VideoAdsRewardsReceived; }
};

class OfferStartedEvent final : public GameProgressEvent {
public:
    explicit OfferStartedEvent(std::string offerId) : OfferId(std::move(offerId)) { }

    std::string OfferId;

    GameProgressEventType Type() const override { return GameProgressEventType::OfferStarted; }
};

} // namespace GameLogic
