/*
 * Shows how much of one currency, item or energy the player has, and for an energy also the time
 * to its next update. Prepare chooses the entity and its pictures, while Refresh writes the amount
 * on enabling and on each energy or balance event. OnFrame follows energies between events, with
 * _counting remembering whether their countdown runs.
 */
#include "CommonUI/ResourceIndicator.h"

#include "CommonUI/IconsConfiguration.h"
#include "CommonUI/Language.h"
#include "CommonUI/RarityStars.h"
#include "Core/ActivityManager.h"
#include "Core/GameProgressManager.h"
#include "Engine/Data/Describe.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Items/InventoryState.h"
#include "GameLogic/Items/TimedResourceState.h"

namespace Client {

DESCRIBE_CLASS(ResourceIndicator)
{
    describe.Field("ring", &ResourceIndicator::_ring)
        .Field("icon", &ResourceIndicator::_icon)
        .Field("stars", &ResourceIndicator::_rarityStars)
        .Field("amount", &ResourceIndicator::_amount)
        .Field("countdown", &ResourceIndicator::_countdownTimer)
        .Inject("progressManager", &ResourceIndicator::_progressManager)
        .Inject("activityManager", &ResourceIndicator::_activityManager)
        .Requires<QorButton>();
}

void ResourceIndicator::Prepare(const EntityConfigId& entity)
{
    EnsureInjection();
    _entity = entity;
    // Starts over, so that the next frame turns the countdown on for an energy that is not full.
    _counting = false;
    _icon->SetSprite(IconsConfiguration::GetEntityIcon(entity));
    ShowRarityStars(_rarityStars.Get(), entity, *_progressManager->CurrentProgress().GetConfig());
    _ring->SetActive(entity.Is(CurrencyType::Gems));
    _countdownTimer->Object().SetActive(entity.Holds<EnergyType>());
    // Assigned and not added, so preparing again replaces the handler. It reads _entity at the
    // time of the click.
    Object().Require<QorButton>().OnClick
        = Engine::WhileAlive(this, [this] { _activityManager->ShowEntityInformation(_entity, _icon->GetRectangle()); });
}

void ResourceIndicator::OnEnable()
{
    const auto refresh = [this](const auto&) { Refresh(); };
    _heard.Add(_progressManager, &GameProgressManager::OnPveEnergyChanged, refresh);
    _heard.Add(_progressManager, &GameProgressManager::OnPvpEnergyChanged, refresh);
    _heard.Add(_progressManager, &GameProgressManager::OnQuestEnergyChanged, refresh);
    _heard.Add(_progressManager, &GameProgressManager::OnHordeEnergyChanged, refresh);
    _heard.Add(_progressManager, &GameProgressManager::OnCurrencyBalanceChanged, refresh);
    Refresh();
    // Hides an energy's countdown at first; the next frame brings it back unless the energy is
    // full.
    SetCounting(false);
}

void ResourceIndicator::OnDisable()
{
    _heard.Clear();
}

void ResourceIndicator::Refresh()
{
    // Enabling may come before Prepare, when there is no entity to ask for.
    if (!_entity)
        return _amount->SetKey(Language::Empty);
    const GameProgress& progress = _progressManager->CurrentProgress();
    const auto show = [&](int amount) { _amount->SetLiteralText(Language::ShortenedNumber(amount)); };
    _entity.Match([&](CurrencyType currency) { show(progress.GetBalance(currency)); },
        [&](const ItemConfigId& item) { show(progress.InventoryState->GetItemAmount(item)); },
        [](const CardConfigId&) { throw ArgumentOutOfRangeException("_entity"); },
        [&](EnergyType) { SetTimedResourceLabels(); });
}

// Null means that the entity is no energy, which callers take as nothing to count. An energy
// without a state throws instead.
const TimedResourceState* ResourceIndicator::TimedResource() const
{
    if (!_entity.Holds<EnergyType>())
        return nullptr;
    if (const TimedResourceState* resource = _progressManager->CurrentProgress().GetEnergy(_entity.AsEnergyType()))
        return resource;
    throw ArgumentOutOfRangeException("energy: " + _entity.ToString());
}

void ResourceIndicator::OnFrame()
{
    const TimedResourceState* const resource = TimedResource();
    if (!resource)
        return;
    // Only a resource that is not full counts down, so equal values mean that the display is out
    // of date: full while counting stops it, not full while not counting starts it.
    if (resource->IsFull() == _counting)
        SetCounting(!_counting);
    else if (_counting)
        SetTimedResourceLabels();
}

void ResourceIndicator::SetCounting(bool isCounting)
{
    if (!TimedResource())
        return;
    _counting = isCounting;
    _countdownTimer->Object().SetActive(isCounting);
    SetTimedResourceLabels();
}

void ResourceIndicator::SetTimedResourceLabels()
{
    // Dereferenced without a check, so callers make sure of an energy first: Refresh by its match,
    // the others by asking TimedResource().
    const TimedResourceState& resource = *TimedResource();
    _countdownTimer->SetFriendlyTime(resource.GetSecondsToNextUpdate(), 2);
    _amount->SetLiteralText(std::to_string(resource.GetCurrentAmount()));
}

} // namespace Client
