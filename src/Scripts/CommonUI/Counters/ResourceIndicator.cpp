/*
 * Shows the amount of one entity, which Prepare sets together with the icon, ring, stars and touch
 * handler. Prepare does not write the amount; that happens in Refresh, which runs when the
 * component is enabled and with each event it listens to. Refresh picks the source by the kind of
 * entity and leaves energies to ShowEnergy, which also decides whether the countdown is visible.
 */
#include "CommonUI/Counters/ResourceIndicator.h"

#include "CommonUI/Pictures/RarityStars.h"
#include "CommonUI/Styles/IconsConfiguration.h"
#include "CommonUI/Texts/Language.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Items/InventoryState.h"
#include "GameLogic/Items/TimedResourceState.h"

namespace Client {

using namespace GameLogic;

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
    // The managers are used a few lines below, possibly before the component was ever enabled.
    EnsureInjection();
    _entity = entity;
    _icon->SetSprite(IconsConfiguration::GetEntityIcon(entity));
    ShowRarityStars(_rarityStars.Get(), entity, *_progressManager->CurrentProgress().GetConfig());
    _ring->SetActive(entity.Is(CurrencyType::Gems));
    // A first setting by kind alone; ShowEnergy hides the countdown again while the energy is
    // full.
    _countdownTimer->Object().SetActive(entity.Holds<EnergyType>());
    Object().Require<QorButton>().OnClick
        = Engine::WhileAlive(this, [this] { _activityManager->ShowEntityInformation(_entity, _icon->GetRectangle()); });
}

void ResourceIndicator::OnEnable()
{
    const auto refresh = [this](const auto&...) { Refresh(); };
    _heard.Add(_progressManager, &GameProgressManager::OnPveEnergyChanged, refresh);
    _heard.Add(_progressManager, &GameProgressManager::OnPvpEnergyChanged, refresh);
    _heard.Add(_progressManager, &GameProgressManager::OnQuestEnergyChanged, refresh);
    _heard.Add(_progressManager, &GameProgressManager::OnHordeEnergyChanged, refresh);
    _heard.Add(_progressManager, &GameProgressManager::OnCurrencyBalanceChanged, refresh);
    // None of these events is about items, so an item's new amount appears when one of them next
    // fires, such as this tick.
    _heard.Add(_progressManager, &GameProgressManager::OnTick, refresh);
    Refresh();
}

void ResourceIndicator::Refresh()
{
    // Before Prepare there is no entity, and Match below needs one.
    if (!_entity)
        return _amount->SetKey(Language::Empty);
    const GameProgress& progress = _progressManager->CurrentProgress();
    const auto show = [&](int amount) { _amount->SetLiteralText(Language::ShortenedNumber(amount)); };
    // Balances come from the current progress here, whereas ResourceBar reads the visible one, so
    // the two can differ for a while. A card has no amount to show and throws.
    _entity.Match([&](CurrencyType currency) { show(progress.GetBalance(currency)); },
        [&](const ItemConfigId& item) { show(progress.InventoryState->GetItemAmount(item)); },
        [](const CardConfigId&) { throw ArgumentOutOfRangeException("_entity"); },
        [&](EnergyType energy) { ShowEnergy(energy); });
}

void ResourceIndicator::ShowEnergy(EnergyType energy)
{
    const TimedResourceState* const resource = _progressManager->CurrentProgress().GetEnergy(energy);
    // An energy that the progress does not have is an error here; ResourceBar just leaves its
    // display as it was.
    if (!resource)
        throw ArgumentOutOfRangeException("energy: " + ToText(energy));
    _amount->SetLiteralText(std::to_string(resource->GetCurrentAmount()));
    _countdownTimer->Object().SetActive(!resource->IsFull());
    _countdownTimer->SetFriendlyTime(resource->GetSecondsToNextUpdate(), 2);
}

} // namespace Client
