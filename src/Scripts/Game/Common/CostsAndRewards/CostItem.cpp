/*
 * Fills one price display from an entity id and an amount, and compares that amount with what the
 * player owns. The owned amount is looked up in the inventory, the energies or the balances,
 * depending on the kind of id. The result is taken once per Initialize, so a later change of the
 * balance shows only after another call.
 */
#include "Game/Common/CostsAndRewards/CostItem.h"

#include "CommonUI/Pictures/RarityStars.h"
#include "CommonUI/Styles/IconsConfiguration.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Items/InventoryState.h"
#include "GameLogic/Items/TimedResourceState.h"

namespace Client {

using namespace GameLogic;

DESCRIBE_CLASS(CostItem)
{
    describe.Field("icon", &CostItem::_icon)
        .Field("stars", &CostItem::_rarityStars)
        .Field("amount", &CostItem::_amountText)
        .Field("enough", &CostItem::_enough)
        .Field("lacking", &CostItem::_lacking)
        .Inject("progressManager", &CostItem::_progressManager)
        .Inject("activityManager", &CostItem::_activityManager)
        .Requires<QorButton>();
}

void CostItem::Initialize(const EntityConfigId& id, int amount)
{
    EnsureInjection();
    _icon->SetSprite(IconsConfiguration::GetEntityIcon(id));
    ShowRarityStars(_rarityStars.Get(), id, *_progressManager->CurrentProgress().GetConfig());
    _amountText->SetNumber(amount);
    // Owning exactly the price is enough: 100 of 100 takes the first colour, 99 the second.
    _amountText->SetColor(GetOwnedAmount(id) >= amount ? _enough : _lacking);
    // The id is captured by value because the parameter is a reference that may be gone by the
    // time of the click. WhileAlive ties the handler to this component.
    Object().Require<QorButton>().OnClick
        = Engine::WhileAlive(this, [this, id] { _activityManager->ShowEntityInformation(id, _icon->GetRectangle()); });
}

// The kinds are tried in turn, and currency is what remains when the id is neither an item nor an
// energy. A card throws.
int CostItem::GetOwnedAmount(const EntityConfigId& id) const
{
    const GameProgress& progress = _progressManager->CurrentProgress();
    if (id.Holds<CardConfigId>())
        throw NotImplementedException("Cost item display logic is not implemented for card ids");
    if (const ItemConfigId& item = id.AsItemConfigId())
        return progress.InventoryState->GetItemAmount(item);
    if (const TimedResourceState* const energy = progress.GetEnergy(id.AsEnergyType()))
        return energy->GetCurrentAmount();
    return progress.GetBalance(id.AsCurrencyType());
}

} // namespace Client
