/*
 * Keeps one counter up to date: events of the progress manager lead to RefreshValues, which reads
 * a currency balance or an energy and hands it to SetValues, the place where text and slider
 * change. SetValues remembers the last pair that it showed, so repeated events cost nothing and
 * growth can be told from a new start. SetEntity and SetIsDisabled first adapt the look in
 * ApplyCustomization and then refresh, in this order, because ApplyCustomization hides the
 * countdown and RefreshValues brings it back.
 */
#include "CommonUI/Counters/ResourceBar.h"

#include "CommonUI/Styles/AnimationStyles.h"
#include "CommonUI/Styles/IconsConfiguration.h"
#include "CommonUI/Texts/Language.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Items/TimedResourceState.h"
#include "QorCore/Tasks/TaskManager.h"
#include "QorCore/UI/UiTools.h"

#include <numbers>

namespace Client {

using namespace GameLogic;
using QorCore::StartTask;
using QorCore::Task;
using QorCore::TaskManager;
using QorCore::UiTools;

DESCRIBE_CLASS(ResourceBar)
{
    describe.Field("shows", &ResourceBar::_displayType)
        .Field("currency", &ResourceBar::_currency)
        .Field("energy", &ResourceBar::_energy)
        .Field("slider", &ResourceBar::_slider)
        .Field("fill", &ResourceBar::_sliderFill)
        .Field("ring", &ResourceBar::_sliderBorder)
        .Field("icon", &ResourceBar::_icon)
        .Field("amount", &ResourceBar::_label)
        .Field("countdown", &ResourceBar::_countdownTimer)
        .Inject("progressManager", &ResourceBar::_progressManager)
        .Inject("activityManager", &ResourceBar::_activityManager)
        .Requires<QorButton>();
}

static constexpr float RestingFill = 0.5f;

void ResourceBar::OnRestored()
{
    // SetEntity can replace this choice later; the two template fields are not read again after
    // this.
    if (_energy == EnergyType::None)
        _entity = _currency;
    else
        _entity = _energy;
}

void ResourceBar::OnEnable()
{
    EnsureInjection();
    const auto refresh = [this](const auto&) { RefreshValues(); };
    _heard.Add(_progressManager, &GameProgressManager::OnPveEnergyChanged, refresh);
    _heard.Add(_progressManager, &GameProgressManager::OnPvpEnergyChanged, refresh);
    _heard.Add(_progressManager, &GameProgressManager::OnQuestEnergyChanged, refresh);
    _heard.Add(_progressManager, &GameProgressManager::OnHordeEnergyChanged, refresh);
    // The shared handler takes exactly one argument, so this event gets one that accepts any
    // number.
    _heard.Add(_progressManager, &GameProgressManager::OnProgressSet, [this](const auto&...) { RefreshValues(); });
    // This event belongs to the visible progress and not to the manager, so a function leads to
    // it.
    _heard.Add(
        _progressManager,
        [](GameProgressManager & manager) -> auto& { return manager.VisibleProgress().OnCurrencyBalanceChanged; },
        refresh);
    _heard.Add(_progressManager, &GameProgressManager::OnTick, [this] {
        // The first tick ends the disabled state. The amount then grows from 0 to the real one,
        // say 0 to 120, which SetValues also answers with a flash.
        _isDisabled = false;
        // Energies grow with time.
        RefreshValues();
    });
    ApplyCustomization();
    RefreshValues();
    UiTools::SetAlpha(*_sliderFill, RestingFill);
    // The entity is read at the moment of the touch, so SetEntity needs no new handler.
    Object().Require<QorButton>().OnClick = Engine::WhileAlive(
        this, [this] { _activityManager->ShowEntityInformation(_entity, *Engine::Rectangle::Of(Object())); });
}

void ResourceBar::OnDisable()
{
    // OnEnable adds the whole set again, so it has to start from an empty one.
    _heard.Clear();
}

void ResourceBar::SetEntity(const EntityConfigId& entity)
{
    _entity = entity;
    // Forgets the old pair: going from 5 of one thing to 300 of another is no delivery and must
    // not flash, and equal numbers must not skip the new entity's text.
    _shownValues.reset();
    ApplyCustomization();
    RefreshValues();
}

void ResourceBar::SetIsDisabled(bool isDisabled)
{
    _isDisabled = isDisabled;
    ApplyCustomization();
    RefreshValues();
}

void ResourceBar::ApplyCustomization()
{
    _countdownTimer->Object().SetActive(false);
    _icon->SetSprite(IconsConfiguration::GetEntityIcon(_entity));
    _sliderBorder->SetActive(_entity.Is(CurrencyType::Gems));
    if (_entity.Is(EnergyType::PveEnergy) || _entity.Is(EnergyType::PvpEnergy))
        _sliderFill->SetSprite(IconsConfiguration::GetBarSprite(_entity));
}

void ResourceBar::RefreshValues()
{
    if (!_progressManager->HasValidGameProgress())
        return;
    // A currency comes from the visible progress and has no maximum, so 0 is passed; the energy
    // below comes from the current progress.
    if (const CurrencyType currency = _entity.AsCurrencyType(); currency != CurrencyType::None)
        return SetValues(_progressManager->VisibleProgress().GetBalance(currency), 0);
    const TimedResourceState* const energy = _progressManager->CurrentProgress().GetEnergy(_entity.AsEnergyType());
    if (!energy)
        return;
    SetValues(energy->GetCurrentAmount(), energy->MaxCapacity());
    _countdownTimer->Object().SetActive(!energy->IsFull());
    if (!energy->IsFull())
        _countdownTimer->SetFriendlyTime(energy->GetSecondsToNextUpdate(), 2);
}

void ResourceBar::SetValues(int current, int max)
{
    if (_isDisabled)
        current = 0;
    const std::pair values(current, max);
    // Stores the new pair before comparing. The earlier one is empty at first and after SetEntity,
    // so that call always draws but never flashes.
    const std::optional earlier = std::exchange(_shownValues, values);
    if (earlier == values)
        return;
    if (earlier && earlier->first < current)
        ExecuteDeliveryFlash();
    // The template's display type counts only for currencies other than gems. An energy thus shows
    // its maximum as text while its slider stays at 0.
    const auto type = _entity.Is(CurrencyType::Gems) ? DisplayType::ValueOnly
        : _entity.Holds<EnergyType>()                ? DisplayType::ValueAndMaxValue
                                                     : _displayType;
    const std::string amount = Language::ShortenedNumber(current);
    if (type == DisplayType::ValueAndMaxValue || type == DisplayType::ValueMaxAndFill)
        _label->SetFormattedKey("common.value_and_max", {amount, Language::ShortenedNumber(max)});
    else
        _label->SetLiteralText(amount);
    const bool isFilled = type == DisplayType::ValueAndFill || type == DisplayType::ValueMaxAndFill;
    if (isFilled)
        _slider->SetRange(0, float(max));
    _slider->SetValue(isFilled ? float(current) : 0);
}

void ResourceBar::ExecuteDeliveryFlash()
{
    constexpr float FlashSeconds = 0.1f, BounceStrength = 0.25f;
    // Both tasks below carry the tag, so further growth while either still runs starts no second
    // flash on top.
    if (TaskManager::IsTaskWithTagRunning(_deliveryFlashTag) || !Object().IsActive())
        return;
    StartTask(*this,
        Task::GenericTween(FlashSeconds,
            [fill = _sliderFill](float phase) {
                // Half a sine wave: the opacity is 0.5 at phase 0, 0.75 at phase 0.5 and 0.5 again
                // at phase 1, so the fill ends as it rested.
                UiTools::SetAlpha(*fill, RestingFill + RestingFill / 2 * std::sin(std::numbers::pi_v<float> * phase));
            }),
        {_deliveryFlashTag});
    const auto& bounce = AnimationStyles::Instance().Bounce;
    StartTask(*this,
        Task::LocalScaleBounceAnimation(_icon->Object(), bounce.AnimationCurve, BounceStrength, bounce.Duration),
        {_deliveryFlashTag});
}

} // namespace Client
