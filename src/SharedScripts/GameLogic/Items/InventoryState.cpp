/*
 * Holds what the player owns and records an event for each change made through ChangeBalance,
 * ChangeGemBalance or AddItem. ChangeBalance sends gems to ChangeGemBalance, which splits them
 * into free and paid, and other currencies to SetBalance. Calling SetBalance directly stores an
 * amount without an event. Init must come first, as events and the shop's state are reached
 * through the progress.
 */
#include "GameLogic/Items/InventoryState.h"

#include "GameLogic/GameProgress.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/ProgressionConfiguration.h"
#include "GameLogic/Shop/ShopState.h"
#include "Support/GLH.h"
#include "Support/IntSharedUtils.h"

namespace GameLogic {

JsonInfo CurrencyAmount::GetJsonInfo()
{
    return Describe<CurrencyAmount>("CurrencyAmount")
        .Member("cur", &CurrencyAmount::Currency)
        .Member("n", &CurrencyAmount::Amount);
}

void InventoryState::Init(GameProgress& progress, bool firstTime)
{
    _progress = progress;
    if (firstTime)
        _freeGems = progress.GetConfig()->Progression->InitialGemAmount;
}

int InventoryState::GetBalance(CurrencyType currency) const
{
    // The paid part may be negative and then lowers the total: 50 free and -10 paid give 40.
    if (currency == CurrencyType::Gems)
        return _freeGems + _paidGems;
    const CurrencyAmount* const balance = _currencyBalances.TryGetValue(currency);
    return balance ? balance->Amount : 0;
}

void InventoryState::SetBalance(CurrencyType currency, int amount)
{
    // Gems have two counters and trophies are kept elsewhere, so an entry here for either would be
    // a second, conflicting balance.
    GLH::Assert(currency != CurrencyType::Gems && currency != CurrencyType::Trophies);
    if (amount == 0)
        _currencyBalances.Remove(currency);
    else
        _currencyBalances.Set(currency, {currency, amount});
}

void InventoryState::ChangeBalance(CurrencyType currency, int change)
{
    if (change == 0)
        return;
    // Gems count as paid while the shop is applying a real-money purchase.
    if (currency == CurrencyType::Gems)
        return ChangeGemBalance(change, _progress->ShopState->ApplyingRealMoneyPurchase);
    const int balance = IntSharedUtils::Add(GetBalance(currency), change);
    // Only a decrease must be covered by the balance.
    GLH::Assert(change >= 0 || balance >= 0);
    SetBalance(currency, balance);
    _progress->RecordChange(New<CurrencyBalanceChangedEvent>(currency, change, balance));
}

void InventoryState::ChangeGemBalance(int change, bool paid)
{
    const int freeBefore = _freeGems;
    const int paidBefore = _paidGems;
    const int balance = IntSharedUtils::Add(GetBalance(CurrencyType::Gems), change);
    // Taken from the resulting balance, so that the applied and recorded change agrees with what
    // Add returned.
    change = balance - GetBalance(CurrencyType::Gems);
    ApplyGemBalanceChange(change, paid);
    GLH::AssertEqual(GetBalance(CurrencyType::Gems), balance);
    _progress->RecordChange(New<CurrencyBalanceChangedEvent>(CurrencyType::Gems, change, balance));
    _progress->RecordChange(
        New<GemBalanceEvent>(paid, _freeGems, _paidGems, _freeGems - freeBefore, _paidGems - paidBefore));
}

void InventoryState::ApplyGemBalanceChange(int change, bool paid)
{
    if (paid) {
        // The one branch that can take a nonnegative paid count below zero, as after a refund.
        _paidGems += change;
    } else if (change > 0) {
        // The debt is paid first: with -30 paid gems, a gain of 50 brings them to 0 and adds 20
        // free ones.
        const int repaid = std::min(change, std::max(-_paidGems, 0));
        _paidGems += repaid;
        _freeGems += change - repaid;
    } else {
        GLH::Assert(GetBalance(CurrencyType::Gems) + change >= 0);
        // With 20 paid gems, spending 30 takes 20 of them and 10 free. With -10 paid and 50 free,
        // spending 20 leaves -30 and 50, so the total still falls from 40 to 20.
        const int fromPaid = _paidGems < 0 ? -change : std::min(-change, _paidGems);
        _paidGems -= fromPaid;
        _freeGems -= -change - fromPaid;
    }
}

int InventoryState::GetItemAmount(const ItemConfigId& id) const
{
    const ItemState* const item = _inventory.TryGetValue(id);
    return item ? item->Amount : 0;
}

void InventoryState::AddItem(const ItemConfigId& id, int amount, std::string context)
{
    const int newAmount = IntSharedUtils::Add(GetItemAmount(id), amount);
    // A negative amount takes items away, but no more than there are.
    GLH::AssertWithContext(newAmount >= 0, id);
    if (newAmount == 0)
        _inventory.Remove(id);
    else
        _inventory.Set(id, {id, newAmount});
    // Built from newAmount rather than the dictionary, as the entry is gone when the last item was
    // taken.
    _progress->RecordChange(New<ItemCountChangedEvent>(ItemState {id, newAmount}, amount, std::move(context)));
}

JsonInfo InventoryState::GetJsonInfo()
{
    return Describe<InventoryState>("InventoryState")
        .Member("freeGems", &InventoryState::_freeGems)
        .Member("paidGems", &InventoryState::_paidGems)
        .Member("currencyBalances", &InventoryState::_currencyBalances, MappedBy("cur"))
        .Member("inventory", &InventoryState::_inventory, MappedBy("id"));
}

} // namespace GameLogic
