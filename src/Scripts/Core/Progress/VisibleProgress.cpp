/*
 * Takes reserved and held-back rewards off the real balances, so that the counters can lag behind
 * what the player owns. The real amounts come from the progress manager at each query; only the
 * reductions are stored here, as slots for each resource and as weak references to held-back bags.
 * A caller opens a slot, lowers it and releases it, and lowering or releasing a currency slot
 * fires an event with the balance then shown. Changes of the real currency balances are passed on
 * with their new value reduced in the same way.
 */
#include "Core/Progress/VisibleProgress.h"

#include "Core/Progress/GameProgressManager.h"
#include "GameLogic/Items/InventoryState.h"
#include "Support/GLH.h"
#include "Support/QorLog.h"

#include <numeric>

namespace Client {

using namespace GameLogic;

VisibleProgress::VisibleProgress(GameProgressManager& progressManager) : _progressManager(progressManager)
{
    _progressManager.OnCurrencyBalanceChanged.Subscribe([this](const CurrencyBalanceChangedEvent& change) {
        OnCurrencyBalanceChanged.Fire(CurrencyBalanceChangedEvent(
            change.Currency, change.Delta, GetShownAmount(change.Currency, change.NewValue)));
    });
}

int VisibleProgress::GetBalance(CurrencyType currency) const
{
    return GetShownAmount(currency, _progressManager.CurrentProgress().GetBalance(currency));
}

int VisibleProgress::GetItemAmount(const ItemConfigId& item) const
{
    return GetShownAmount(item, _progressManager.CurrentProgress().InventoryState->GetItemAmount(item));
}

/// The player may already have spent a part of the reserved amount.
int VisibleProgress::GetShownAmount(const EntityConfigId& entity, int amount) const
{
    // The reserve is capped at the balance, so the counter stops at zero: with 30 left and 50
    // reserved it shows 30 - 30 = 0.
    return amount - std::min(GetReservedAmount(entity), std::max(amount, 0));
}

int VisibleProgress::GetReservedAmount(const EntityConfigId& entity) const
{
    const List<int>* const slots = _entityReserves.TryGetValue(entity);
    int amount = slots ? std::accumulate(slots->begin(), slots->end(), 0) : 0;
    for (const auto& heldBack : _heldBack) {
        // An expired bag counts for nothing, even before HoldBack removes it from the list.
        if (const std::shared_ptr<const Bag> rewards = heldBack.lock())
            amount += rewards->GetTotalAmount([&](const EntityConfigId& id) { return id == entity; });
    }
    return amount;
}

std::shared_ptr<const Bag> VisibleProgress::HoldBack(const Bag& rewards)
{
    std::erase_if(_heldBack, [](const auto& heldBack) { return heldBack.expired(); });
    // The list keeps only a weak reference, so the returned pointer and its copies decide how long
    // the reward stays out of the counters.
    const auto held = std::make_shared<const Bag>(rewards);
    _heldBack.push_back(held);
    return held;
}

int VisibleProgress::GetResourceReserveSlot(const EntityConfigId& entity, int amount)
{
    if (!_entityReserves.ContainsKey(entity))
        _entityReserves.Add(entity, {});
    List<int>& slots = *_entityReserves.TryGetValue(entity);
    slots.Add(amount);
    const int slot = slots.Count() - 1;
    if (const ItemConfigId& item = entity.AsItemConfigId()) {
        ItemState shown;
        shown.Id = item;
        // Read after the slot was added, so the new reserve is already taken off.
        shown.Amount = GetItemAmount(item);
        OnItemCountChanged.Fire(ItemCountChangedEvent(shown, -amount));
    }
    return slot;
}

void VisibleProgress::UpdateReserve(const EntityConfigId& entity, int slot, int amount)
{
    List<int>& slots = GLH::Resolve(entity, _entityReserves);
    if (slot >= slots.Count())
        return;
    // Lowering a reserve raises the counter: from 50 to 30 the delta is +20.
    const int delta = slots[slot] - amount;
    slots[slot] = amount;
    OnResourceChanged(entity, delta);
}

void VisibleProgress::ReleaseResource(const EntityConfigId& entity, int slot)
{
    List<int>* const slots = _entityReserves.TryGetValue(entity);
    if (!slots || slot >= slots->Count())
        return;
    int delta = 0;
    if (slot < 0) {
        delta = std::accumulate(slots->begin(), slots->end(), 0);
        slots->Clear();
    } else {
        // The slot is set to 0 and not removed, because removal would shift the numbers of the
        // slots after it.
        std::swap(delta, (*slots)[slot]);
    }
    OnResourceChanged(entity, delta);
}

void VisibleProgress::ReleaseAll()
{
    // Listeners may open new slots.
    List<EntityConfigId> entities;
    for (const auto& reserve : _entityReserves)
        entities.Add(reserve.Key);
    for (const EntityConfigId& entity : entities)
        ReleaseResource(entity, -1);
}

void VisibleProgress::OnResourceChanged(const EntityConfigId& entity, int delta)
{
    const CurrencyType currency = entity.AsCurrencyType();
    if (currency == CurrencyType::None)
        return Support::QorLog::Error("Type not supported " + entity.ToString());
    OnCurrencyBalanceChanged.Fire(CurrencyBalanceChangedEvent(currency, delta, GetBalance(currency)));
}

} // namespace Client
