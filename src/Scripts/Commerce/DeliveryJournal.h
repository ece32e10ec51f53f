#pragma once

#include "InAppPurchase.h"
#include "Support/List.h"

namespace Client {

/// Waiting and Lost purchases are yet to be delivered; a lost one was, in a progress that the server has given up. A
/// Begun one is in the progress, and the server has yet to agree.
enum class DeliveryState { Waiting, Begun, Done, Lost };
ENUM_NAMES(DeliveryState, Waiting, Begun, Done, Lost)

/// What became of a payment. Times are seconds of server time.
class DeliveryRecord {
public:
    /// A digest of its id, which is the player's business.
    std::string Transaction;
    GameLogic::ProductDefinitionId Product;
    DeliveryState State = DeliveryState::Waiting;
    /// When the product came into the progress, by the progress itself.
    int64_t DeliveryTime = 0;
    /// How often the server didn't agree.
    int Refusals = 0;
    int64_t LastTry = 0;
    /// The player knows that it takes longer.
    bool IsDelayTold = false;
    bool IsConfirmed = false;

    static const Support::JsonInfo& GetJsonInfo();
};

/// Remembers in the preferences what became of each payment, for the store may report it at any time until it knows
/// that the payment is confirmed, and again when that was lost on the way.
class DeliveryJournal {
public:
    DeliveryJournal();

    /// A new record waits.
    DeliveryRecord& Get(const InAppPurchaseData& purchase);
    /// Nobody owes anything any more. Many payments later the record may go.
    void Confirm(DeliveryRecord record);

    /// Puts it on the disk. False when that fails.
    bool Save() const;

    /// The last one that was confirmed stands behind those before it.
    Support::List<DeliveryRecord> Records;
};

} // namespace Client
