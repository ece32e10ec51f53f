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

/// Delivers each payment exactly once, even if the game is killed in between.
///
/// A delivery is applied to the progress on this device first. Only when the server has acknowledged it may the
/// purchase be confirmed to the store. The progress remembers the second of each purchase, which tells whether a
/// delivery survived. That second is stored before the delivery is sent, and deliveries run one after another, so no
/// two of the same product share a second.
class PurchaseDeliveries {
public:
    explicit PurchaseDeliveries(GameProgressManager& player);

    void Add(const InAppPurchaseData& purchase);
    bool Contains(const GameLogic::TransactionId& transaction) const;
    /// Whether a delivery is not acknowledged yet. If the account changed meanwhile, it would be repeated there.
    bool HasBegun() const;

    /// What may be delivered now. A pack of cards blocks input until the server has sent its random value.
    enum class Moment { Nothing, AllButPacks, Everything };
    /// Called each frame.
    void Update(Moment moment);

    /// The server has acknowledged the delivery. isToldAgain: the store has reported it although it was confirmed.
    Engine::Event<const InAppPurchaseData&, bool /*isToldAgain*/> OnDelivered;
    /// It was delivered in an earlier run, which may not have shown it.
    Engine::Event<> OnDeliveryMissed;
    /// The delivery is delayed. Fired once per payment. The reason is the last part of a text key.
    Engine::Event<const InAppPurchaseData&, const std::string& /*reason*/> OnDelayed;

private:
    const GameLogic::GameProgress& Progress() const;
    /// Settles begun deliveries once the server has answered.
    void Judge();
    bool IsServerAsked(const DeliveryRecord& record) const;
    void TellOfDelivered();
    void DeliverNext(bool mayPlayerWait);
    void TellOfDelay(const InAppPurchaseData& purchase, const std::string& reason);
    /// False when the journal can't be saved.
    bool Begin(DeliveryRecord& record);
    void Deliver(const GameLogic::ProductDefinition& product);
    void NoteDelivery(const GameLogic::ProductPurchasedEvent& event);

    GameProgressManager& _player;
    DeliveryJournal _journal;
    /// Reported by the store, not confirmed yet.
    Support::List<InAppPurchaseData> _waiting;
    /// The transaction's digest of the last delivery of this run, which is shown to the player.
    std::string _deliveredHere;
    /// The progress time of the next try.
    int64_t _nextLook = 0;
};

} // namespace Client
