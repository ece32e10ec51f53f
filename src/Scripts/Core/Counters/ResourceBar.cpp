/*
 * Adds a slider, a remembered value and a short flash to the basic counter. The inherited Refresh
 * asks for the balance or the energy, and both ways end in SetValues, which picks the text format
 * and the fill. SetValues does nothing when the numbers are the same as last time, so whatever
 * changes their look must first forget them, as SetEntity does.
 */
#include "Core/Counters/ResourceBar.h"

#include "CommonUI/Styles/IconsConfiguration.h"
#include "CommonUI/Texts/Language.h"
#include "Core/Progress/GameProgressManager.h"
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
        .Field("fill", &ResourceBar::_sliderFill);
}

static constexpr float RestingFill = 0.5f;

void ResourceBar::OnEnable()
{
    EnsureInjection();
    // The inherited handler of the same event marks the counter as stale, so the real amount is
    // back with the next OnFrame.
    Heard.Add(ProgressManager, &GameProgressManager::OnTick, [this] { _isDisabled = false; });
    // An entity that was set earlier is kept; the template's choice only fills the gap.
    if (!Entity())
        SetEntity(_energy == EnergyType::None ? EntityConfigId(_currency) : EntityConfigId(_energy));
    UiTools::SetAlpha(*_sliderFill, RestingFill);
    ResourceCounter::OnEnable();
}

void ResourceBar::SetEntity(const EntityConfigId& entity)
{
    // Otherwise a new entity with the same numbers would be skipped in SetValues, though its
    // format may differ.
    _shownValues.reset();
    Count(entity, *Engine::Rectangle::Of(Object()));
    // Other entities keep the sprite that the fill already has.
    if (entity.Is(EnergyType::PveEnergy) || entity.Is(EnergyType::PvpEnergy))
        _sliderFill->SetSprite(IconsConfiguration::GetBarSprite(entity));
    Refresh();
}

void ResourceBar::SetIsDisabled(bool isDisabled)
{
    _isDisabled = isDisabled;
    Refresh();
}

int ResourceBar::GetBalance(CurrencyType currency) const
{
    return ProgressManager->VisibleProgress().GetBalance(currency);
}

void ResourceBar::ShowAmount(int amount)
{
    SetValues(amount, 0);
}

void ResourceBar::ShowEnergy(const TimedResourceState& energy)
{
    SetValues(energy.GetCurrentAmount(), energy.MaxCapacity());
}

void ResourceBar::SetValues(int current, int max)
{
    // Only the amount is hidden. A maximum is still shown, so 7 of 10 becomes 0 of 10.
    if (_isDisabled)
        current = 0;
    const std::pair values(current, max);
    // The exchange stores the new pair and returns the old one. An empty optional equals no pair,
    // so the first values after a reset are written.
    if (std::exchange(_shownValues, values) == values)
        return;
    // Gems and energies overrule the template. An energy of 3 of 10 therefore shows both numbers,
    // and its slider stays at 0.
    const auto type = Entity().Is(CurrencyType::Gems) ? DisplayType::ValueOnly
        : Entity().Holds<EnergyType>()                ? DisplayType::ValueAndMaxValue
                                                      : _displayType;
    const std::string amount = Language::ShortenedNumber(current);
    if (type == DisplayType::ValueAndMaxValue || type == DisplayType::ValueMaxAndFill)
        Amount().SetFormattedKey("common.value_and_max", {amount, Language::ShortenedNumber(max)});
    else
        Amount().SetLiteralText(amount);
    const bool isFilled = type == DisplayType::ValueAndFill || type == DisplayType::ValueMaxAndFill;
    if (isFilled)
        _slider->SetRange(0, float(max));
    _slider->SetValue(isFilled ? float(current) : 0);
}

void ResourceBar::ExecuteDeliveryFlash()
{
    constexpr float FlashSeconds = 0.1f;
    // A flash that is under way is not restarted, so several arrivals in quick succession share
    // one.
    if (TaskManager::IsTaskWithTagRunning(_deliveryFlashTag) || !Object().IsActive())
        return;
    StartTask(*this,
        Task::GenericTween(FlashSeconds,
            [fill = _sliderFill](float phase) {
                // The alpha starts at 0.5, reaches 0.5 + 0.25 = 0.75 at phase 0.5 and is back at
                // 0.5 at phase 1.
                UiTools::SetAlpha(*fill, RestingFill + RestingFill / 2 * std::sin(std::numbers::pi_v<float> * phase));
            }),
        {_deliveryFlashTag});
}

} // namespace Client
