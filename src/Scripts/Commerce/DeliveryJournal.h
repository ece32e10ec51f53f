#pragma once

#include "InAppPurchase.h"
#include "Support/List.h"

namespace Client {

/// Waiting: not delivered yet. Begun: in the progress on this device, not acknowledged by the server. Done:
/// acknowledged. Lost: the server has rejected the progress that had it, so it is delivered again.
DEFINE_ENUM(DeliveryState, Waiting, Begun, Done, Lost);

/// The state of one payment. Times are in seconds of server time.
class DeliveryRecord {
public:
    /// A digest of the transaction's id, which is personal data.
    std::string Transaction;
    GameLogic::ProductDefinitionId Product;
    DeliveryState State = DeliveryState::Waiting;
    /// The progress time at which the product was delivered.
    int64_t DeliveryTime = 0;
    /// How often the server rejected the delivery.
    int Refusals = 0;
    int64_t LastTry = 0;
    /// Whether the player was told about the delay.
    bool IsDelayTold = false;
    bool IsConfirmed = false;

    static Support::JsonInfo GetJsonInfo();
};

/// Stores the state of each payment in the preferences. The store reports a payment until it is confirmed, and again
/// when the confirmation was lost.
class DeliveryJournal {
public:
    DeliveryJournal();

    /// Adds a waiting record if there is none.
    DeliveryRecord& Get(const InAppPurchaseData& purchase);
    /// Marks the payment as complete. Old complete records are dropped.
    void Confirm(DeliveryRecord record);

    /// False when the disk can't be written.
    bool Save() const;

    /// Confirmed ones are in the order of their confirmation.
    Support::List<DeliveryRecord> Records;
};

} // namespace Client
