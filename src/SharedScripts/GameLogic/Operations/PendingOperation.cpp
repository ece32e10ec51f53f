/*
 * Describes the JSON form of pending operations and takes costs from a player's progress. The base
 * description carries the type tag "operationType" with the list of concrete classes it can stand
 * for, and the shared "id". The derived descriptions build on it and add just their own members. A
 * new kind of operation therefore needs an enum value, a class and an entry in the list of the
 * base.
 */
#include "GameLogic/Operations/PendingOperation.h"

#include "GameLogic/Alliance/HordeResultPendingOperation.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Inbox/InboxOperations.h"
#include "GameLogic/Items/InventoryState.h"
#include "GameLogic/Pvp/PvpOperations.h"
#include "Support/Json/JsonInfo.h"

#include <limits>

namespace GameLogic {

JsonInfo PendingOperation::GetJsonInfo()
{
    return Describe<PendingOperation>("PendingOperation")
        .TypeTag<&PendingOperation::GetOperationType, IncomingMailPendingOperation, ShowPopupPendingOperation,
            RestoreEnergiesPendingOperation, ApplyAsyncPvpResultOperation, ApplyCostPendingOperation,
            HordeResultPendingOperation>("operationType")
        .Member("id", &PendingOperation::Id);
}

JsonInfo ShowPopupPendingOperation::GetJsonInfo()
{
    return Describe<ShowPopupPendingOperation, PendingOperation>("ShowPopupPendingOperation")
        .Member("key", &ShowPopupPendingOperation::Key)
        .Member("params", &ShowPopupPendingOperation::Params, Optional);
}

JsonInfo RestoreEnergiesPendingOperation::GetJsonInfo()
{
    return Describe<RestoreEnergiesPendingOperation, PendingOperation>("RestoreEnergiesPendingOperation");
}

JsonInfo ApplyCostPendingOperation::GetJsonInfo()
{
    return Describe<ApplyCostPendingOperation, PendingOperation>("ApplyCostPendingOperation")
        .Member("cost", &ApplyCostPendingOperation::Cost);
}

std::string PendingOperation::ToString() const
{
    return Id + "=" + ToText(GetOperationType());
}

/// The amount that the player has. Cards can't be a cost.
static int AmountOf(const GameProgress& progress, const EntityConfigId& id)
{
    // Used where no owned amount limits the removal: std::min(entry.Amount, Unlimited) leaves the
    // full amount of the cost.
    static constexpr int Unlimited = std::numeric_limits<int>::max();
    return id.Match([&](CurrencyType currency) { return progress.GetBalance(currency); },
        [&](const ItemConfigId& item) { return progress.InventoryState->GetItemAmount(item); },
        [](const CardConfigId&) { return Unlimited; },
        [&](EnergyType energy) {
            // Null when the progress has no state for this energy; the full cost then goes to
            // RemoveBag.
            const TimedResourceState* const resource = progress.GetEnergy(energy);
            return resource ? resource->GetCurrentAmount() : Unlimited;
        });
}

void ApplyCostPendingOperation::Apply(GameProgress& progress)
{
    // The player may have spent it in the meantime. If the operation failed, it would come again at every start.
    for (const BagEntry& entry : Cost.Contents) {
        // A negative balance counts as 0, so the amount to remove can't turn negative and add
        // something.
        const int owned = std::max(AmountOf(progress, entry.Id), 0);
        // With a cost of 100 and 30 owned, 30 are removed. Entries go one by one, so a second
        // entry of the same id is measured against what the first one left.
        progress.RemoveBag(Bag(entry.Id, std::min(entry.Amount, owned)));
    }
}

} // namespace GameLogic
