/*
 * Turns reported payments into purchases in the player's progress and settles them by what the
 * server has accepted. Add queues a payment. Update, called each frame, first judges begun
 * deliveries, then reports those that are done, and last starts at most one new delivery. The
 * journal takes a record from Begun to Done or Lost, and a Lost one is tried again from the same
 * queue. A delivery is recognised by its product and its second in the progress, so DeliveryTime
 * must match the time of the purchase operation.
 */
#include "PurchaseDeliveries.h"

#include "Core/Progress/GameProgressManager.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Shop/ProductDefinition.h"
#include "GameLogic/Shop/ShopConfiguration.h"
#include "GameLogic/Shop/ShopOperations.h"
#include "GameLogic/Shop/ShopState.h"
#include "Networking/GameTime.h"
#include "Support/GLH.h"
#include "Support/QorLog.h"

namespace Client {

using namespace GameLogic;
using Networking::GameTime;

/// After this many rejections in a row the player is told, and the next try is delayed.
static constexpr int RefusalsInARow = 3;
static constexpr int64_t SecondsAfterRefusals = 60 * 60;
/// Delay of the next try while the disk is full.
static constexpr int64_t SecondsWithoutRoom = 60;

PurchaseDeliveries::PurchaseDeliveries(GameProgressManager& player) : _player(player)
{
    _player.OnProductPurchased.Subscribe([this](const ProductPurchasedEvent& event) { NoteDelivery(event); });
}

const GameProgress& PurchaseDeliveries::Progress() const
{
    return _player.CurrentProgress();
}

void PurchaseDeliveries::Add(const InAppPurchaseData& purchase)
{
    _waiting.Add(purchase);
    // Lifts the wait, so the next Update that may deliver looks at once.
    _nextLook = 0;
}

bool PurchaseDeliveries::Contains(const TransactionId& transaction) const
{
    return GLH::Any(_waiting, [&](const InAppPurchaseData& it) { return it.TransactionId == transaction; });
}

// Reads the journal and not the queue, so a delivery begun before a restart counts even if the
// store has not reported its payment again.
bool PurchaseDeliveries::HasBegun() const
{
    return GLH::Any(_journal.Records, [](const DeliveryRecord& it) { return it.State == DeliveryState::Begun; });
}

void PurchaseDeliveries::Update(Moment moment)
{
    if (!_player.CanModifyProgress())
        return;
    // Runs even when nothing may be delivered, and before TellOfDelivered, so that a delivery
    // found Done is reported in the same frame.
    Judge();
    TellOfDelivered();
    if (moment == Moment::Nothing || HasBegun() || Progress().Time < _nextLook)
        return;
    // At progress time 500 the next look is due at 501. Set before DeliverNext, because a failed
    // save in Begin moves it on to 560.
    _nextLook = Progress().Time + 1;
    DeliverNext(moment == Moment::Everything);
}

// ---- What the server says ------------------------------------------------------------------------------------------

void PurchaseDeliveries::Judge()
{
    for (DeliveryRecord& record : _journal.Records) {
        if (record.State != DeliveryState::Begun || IsServerAsked(record))
            continue;
        const bool isFromHere = record.Transaction == _deliveredHere;
        const bool isThere = Progress().ShopState->WasPurchasedAt(record.Product, record.DeliveryTime);
        record.State = isThere ? DeliveryState::Done : DeliveryState::Lost;
        // Only a loss in this run counts as a refusal. At exactly 3 the flag is cleared, so the
        // player is told once more, now with the reason "invalid".
        if (isFromHere && !isThere && ++record.Refusals == RefusalsInARow)
            record.IsDelayTold = false;
        _journal.Save();
        _nextLook = 0;
        if (isThere && !isFromHere)
            OnDeliveryMissed.Fire();
    }
}

// The progress on this device shows a purchase before the server has seen it. Judging while the
// operation is still unsent would take that local change for an acknowledgement.
bool PurchaseDeliveries::IsServerAsked(const DeliveryRecord& record) const
{
    return GLH::Any(_player.GetUnsentOperations(), [&](const Ref<Operation>& operation) {
        const auto purchase = operation.As<PurchaseProductOperation>();
        return purchase && purchase->ProductId == record.Product && purchase->Time == record.DeliveryTime;
    });
}

void PurchaseDeliveries::TellOfDelivered()
{
    // Backwards, because RemoveAt shifts the later entries.
    for (int i = _waiting.Count() - 1; i >= 0; --i) {
        const InAppPurchaseData purchase = _waiting[i];
        // A copy, so that IsConfirmed below still has its value from before Confirm.
        const DeliveryRecord record = _journal.Get(purchase);
        if (record.State != DeliveryState::Done)
            continue;
        _waiting.RemoveAt(i);
        _journal.Confirm(record);
        OnDelivered.Fire(purchase, record.IsConfirmed);
    }
}

// ---- Delivering ----------------------------------------------------------------------------------------------------

static bool NeedsDice(const ProductDefinition& product)
{
    return product.GetProductType() == ProductType::CardPack;
}

void PurchaseDeliveries::DeliverNext(bool mayPlayerWait)
{
    // Loops over a copy, so a handler of OnDelayed can change _waiting.
    for (const InAppPurchaseData& purchase : List<InAppPurchaseData>(_waiting)) {
        DeliveryRecord& record = _journal.Get(purchase);
        if (record.Refusals >= RefusalsInARow) {
            TellOfDelay(purchase, "invalid");
            // With LastTry at 10000, the next try is allowed from 13600 on.
            if (GameTime::ServerTimeSeconds() < record.LastTry + SecondsAfterRefusals)
                continue;
        }
        const auto* const product = Progress().GetConfig()->Shop->Products.TryGetValue(record.Product);
        // If an update has given it a price in gems, delivering it would cost gems.
        const bool isPaidWithMoney = product && (*product)->IsRealMoneyProduct();
        // A product missing from the configuration ends up as ItemUnavailable, so the pointer is
        // only followed when it is set.
        const OperationResult result
            = isPaidWithMoney ? (*product)->IsPurchasable(Progress()) : OperationResult::ItemUnavailable;
        // The payment stays queued in either case. A second purchase of the same product within
        // one second is put off too, because WasPurchasedAt could not tell the two apart.
        if (result != OperationResult::Ok)
            TellOfDelay(purchase, result == OperationResult::EnergyFull ? "waits" : "retrying");
        else if (Progress().ShopState->WasPurchasedAt(record.Product, Progress().Time)
            || (NeedsDice(**product) && !mayPlayerWait))
            continue;
        else if (Begin(record))
            return Deliver(**product);
        else
            TellOfDelay(purchase, "retrying");
    }
}

void PurchaseDeliveries::TellOfDelay(const InAppPurchaseData& purchase, const std::string& reason)
{
    // Sets and tests the flag in one step. It is saved before the event, so a restart doesn't
    // repeat the message.
    if (std::exchange(_journal.Get(purchase).IsDelayTold, true))
        return;
    _journal.Save();
    OnDelayed.Fire(purchase, reason);
}

bool PurchaseDeliveries::Begin(DeliveryRecord& record)
{
    // Restored if the save fails. A record left as Begun would make HasBegun hold up the other
    // deliveries.
    const DeliveryRecord before = record;
    record.State = DeliveryState::Begun;
    record.DeliveryTime = Progress().Time;
    record.LastTry = GameTime::ServerTimeSeconds();
    // Must succeed before Deliver changes the progress: after a kill, this record tells which
    // purchase to look for.
    if (_journal.Save()) {
        _deliveredHere = record.Transaction;
        return true;
    }
    record = before;
    _nextLook = Progress().Time + SecondsWithoutRoom;
    return false;
}

void PurchaseDeliveries::Deliver(const ProductDefinition& product)
{
    QorLog::Info("IAPM: Delivering " + product.Id.ToString());
    try {
        if (NeedsDice(product))
            _player.PurchaseProductWithRandom(product.Id);
        else
            _player.PurchaseProduct(product.Id);
    } catch (...) {
        // The server's progress replaces this one, so Judge finds the delivery missing and repeats it.
        QorLog::Exception("IAPM: Unexpected error delivering product", std::current_exception());
    }
}

/// Stores the delivery before it is sent in the next frame.
void PurchaseDeliveries::NoteDelivery(const ProductPurchasedEvent& event)
{
    // A pack begun at 500 whose random value arrives at 503 gets 503 here, the second that the
    // progress remembers.
    for (DeliveryRecord& record : _journal.Records) {
        if (record.State != DeliveryState::Begun || record.Product != event.ProductDefinition->Id)
            continue;
        // The request for a pack's random value takes time.
        if (std::exchange(record.DeliveryTime, Progress().Time) != Progress().Time)
            _journal.Save();
        // Comes after the journal's save, so a stored purchase already has a record with its
        // second.
        _player.PersistState();
        _deliveredHere = record.Transaction;
    }
}

} // namespace Client
