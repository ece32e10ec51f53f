/*
 * Keeps one resource's amount up to date on the screen. Count chooses the resource, and until then
 * Refresh shows nothing. Events merely mark the counter as stale, and OnFrame turns any number of
 * them into a single Refresh. That reads the player's progress and passes the result to ShowAmount
 * or ShowEnergy, depending on the kind of entity.
 */
#include "Core/Counters/ResourceCounter.h"

#include "CommonUI/Styles/IconsConfiguration.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Items/InventoryState.h"
#include "GameLogic/Items/TimedResourceState.h"

namespace Client {

using namespace GameLogic;

DESCRIBE_CLASS(ResourceCounter)
{
    describe.Field("ring", &ResourceCounter::_ring)
        .Field("icon", &ResourceCounter::_icon)
        .Field("amount", &ResourceCounter::_amount)
        .Field("countdown", &ResourceCounter::_countdown)
        .Inject("progressManager", &ResourceCounter::ProgressManager)
        .Inject("activityManager", &ResourceCounter::_activityManager)
        .Requires<QorButton>();
}

void ResourceCounter::OnEnable()
{
    EnsureInjection();
    // It takes arguments of any kind, so one handler fits events with different signatures.
    const auto refresh = [this](const auto&...) { _isStale = true; };
    Heard.Add(
        ProgressManager,
        [](GameProgressManager & manager) -> auto& { return manager.VisibleProgress().OnCurrencyBalanceChanged; },
        refresh);
    Heard.Add(ProgressManager, &GameProgressManager::OnItemCountChanged, refresh);
    Heard.Add(ProgressManager, &GameProgressManager::OnPveEnergyChanged, refresh);
    Heard.Add(ProgressManager, &GameProgressManager::OnPvpEnergyChanged, refresh);
    Heard.Add(ProgressManager, &GameProgressManager::OnQuestEnergyChanged, refresh);
    Heard.Add(ProgressManager, &GameProgressManager::OnHordeEnergyChanged, refresh);
    Heard.Add(ProgressManager, &GameProgressManager::OnProgressSet, refresh);
    // Energies grow with time.
    Heard.Add(ProgressManager, &GameProgressManager::OnTick, refresh);
    // The subscriptions end in OnDisable, so changes made in the meantime were not heard and are
    // caught up on here.
    Refresh();
}

void ResourceCounter::OnFrame()
{
    if (_isStale)
        Refresh();
}

void ResourceCounter::Count(const EntityConfigId& entity, const Engine::Rectangle& explainedAt)
{
    // Count may run before the counter is first enabled, and the handles below must be there by
    // then.
    EnsureInjection();
    _entity = entity;
    _icon->SetSprite(IconsConfiguration::GetEntityIcon(entity));
    _ring->SetActive(entity.Is(CurrencyType::Gems));
    // Refresh shows it again only for an energy that is not full, so nothing remains of an energy
    // counted before.
    _countdown->Object().SetActive(false);
    // The entity is read at the time of the click and the place is kept from this call.
    Object().Require<QorButton>().OnClick
        = Engine::WhileAlive(this, [this, place = Engine::Handle<const Engine::Rectangle>(explainedAt)] {
              _activityManager->ShowEntityInformation(_entity, *place);
          });
}

int ResourceCounter::GetBalance(CurrencyType currency) const
{
    return ProgressManager->CurrentProgress().GetBalance(currency);
}

void ResourceCounter::Refresh()
{
    // Cleared even when there is nothing to show yet, so OnFrame doesn't try again in vain.
    // OnProgressSet marks the counter again once there is progress.
    _isStale = false;
    if (!_entity || !ProgressManager->HasValidGameProgress())
        return;
    const GameProgress& progress = ProgressManager->CurrentProgress();
    if (_entity.Holds<CardConfigId>())
        throw ArgumentOutOfRangeException("_entity");
    if (_entity.Holds<CurrencyType>())
        return ShowAmount(GetBalance(_entity.AsCurrencyType()));
    if (_entity.Holds<ItemConfigId>())
        return ShowAmount(progress.InventoryState->GetItemAmount(_entity.AsItemConfigId()));
    // Cards, currencies and items are dealt with above, so an energy is what remains.
    const TimedResourceState* const energy = progress.GetEnergy(_entity.AsEnergyType());
    if (!energy)
        throw ArgumentOutOfRangeException("energy: " + _entity.ToString());
    ShowEnergy(*energy);
    _countdown->Object().SetActive(!energy->IsFull());
    if (!energy->IsFull())
        _countdown->SetFriendlyTime(energy->GetSecondsToNextUpdate(), 2);
}

} // namespace Client
