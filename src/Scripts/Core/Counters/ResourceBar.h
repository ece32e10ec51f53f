#pragma once

#include "Core/Counters/ResourceCounter.h"
#include "Engine/Widgets/Slider.h"
#include "QorCore/Tasks/TaskTag.h"

namespace Client {

/// A counter at home. Of an energy it shows the maximum, too; of a currency it leaves out what the player has yet to
/// take and what still flies to the bar.
class ResourceBar final : public ResourceCounter {
    DESCRIBED_CLASS(ResourceBar, ResourceCounter);

public:
    /// Gems never fill the bar, and energies show their maximum.
    DEFINE_MEMBER_ENUM(DisplayType, ValueAndFill, ValueOnly, ValueAndMaxValue, ValueMaxAndFill);

    void SetEntity(const GameLogic::EntityConfigId& entity);
    /// Such a bar shows 0 until the player's progress moves on.
    bool IsDisabled() const { return _isDisabled; }
    void SetIsDisabled(bool isDisabled);

    void SetValues(int current, int max);
    /// Flashes the fill, to show that something has arrived.
    void ExecuteDeliveryFlash();

protected:
    void OnEnable() override;

private:
    int GetBalance(GameLogic::CurrencyType currency) const override;
    void ShowAmount(int amount) override;
    void ShowEnergy(const GameLogic::TimedResourceState& energy) override;

    DisplayType _displayType {};
    // From the template. The energy is used when both are set.
    GameLogic::CurrencyType _currency = GameLogic::CurrencyType::Gems;
    GameLogic::EnergyType _energy {};
    Engine::Handle<Engine::Slider> _slider;
    Engine::Handle<Engine::Image> _sliderFill;

    bool _isDisabled = false;
    std::optional<std::pair<int, int>> _shownValues;
    const QorCore::TaskTag _deliveryFlashTag {"delivery_flash"};
};

} // namespace Client
