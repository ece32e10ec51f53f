#pragma once

#include "DeliveryJournal.h"
#include "Engine/Core/Event.h"

namespace GameLogic {
class GameProgress;
class ProductDefinition;
class ProductPurchasedEvent;
} // namespace GameLogic

namespace Client {

class GameProgressManager;

/// Gives the player what he paid for, once, whatever ends the game on the way.
///
/// A delivery changes the progress on this device, and counts only when the server agrees: the purchase may be
/// confirmed to the store no sooner. Whether it did is read from the progress itself, which remembers the second of
/// each purchase. That second is on the disk before the server can hear of the delivery, and deliveries follow one
/// another, so that no second stands for two of the same product.
class PurchaseDeliveries {
public:
    explicit PurchaseDeliveries(GameProgressManager& player);

    void Add(const InAppPurchaseData& purchase);
    bool Contains(const GameLogic::TransactionId& transaction) const;
    /// Whether the server has yet to agree to one. Meanwhile nobody may change the account, where it would be missed
    /// and made again.
    bool HasBegun() const;

    /// What the moment allows: a pack of cards keeps the player waiting while the server throws the dice.
    enum class Moment { Nothing, AllButPacks, Everything };
    /// In each frame.
    void Update(Moment moment);

    /// The player has it for good. Told again is what the store reports although it was confirmed.
    Engine::Event<const InAppPurchaseData&, bool /*isToldAgain*/> OnDelivered;
    /// It was delivered before the game was last closed, perhaps without a word.
    Engine::Event<> OnDeliveryMissed;
    /// It takes longer; told once. The reason is the end of a text key.
    Engine::Event<const InAppPurchaseData&, const std::string& /*reason*/> OnDelayed;

private:
    const GameLogic::GameProgress& Progress() const;
    /// Decides about what has begun, once the server has answered.
    void Judge();
    bool IsServerAsked(const DeliveryRecord& record) const;
    void TellOfDelivered();
    void DeliverNext(bool mayPlayerWait);
    void TellOfDelay(const InAppPurchaseData& purchase, const std::string& reason);
    /// False when that can't be written down.
    bool Begin(DeliveryRecord& record);
    void Deliver(const GameLogic::ProductDefinition& product);
    void NoteDelivery(const GameLogic::ProductPurchasedEvent& event);

    GameProgressManager& _player;
    DeliveryJournal _journal;
    /// Reported by the store and not confirmed.
    Support::List<InAppPurchaseData> _waiting;
    /// The digest of the last one that this run has delivered. The player sees it, or will.
    std::string _deliveredHere;
    /// The second of the progress from which on the waiting ones are looked at again.
    int64_t _nextLook = 0;
};

} // namespace Client
