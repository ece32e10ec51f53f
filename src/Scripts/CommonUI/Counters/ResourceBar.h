#pragma once

#include "CommonUI/Buttons/QorButton.h"
#include "CommonUI/Subscriptions.h"
#include "Engine/Widgets/Slider.h"
#include "Generated/OneOfN/EntityConfigId.h"
#include "QorCore/Tasks/TaskTag.h"

namespace Client {

class ActivityManager;
class GameProgressManager;

/// A counter at home: how much the player has of a currency, without what still flies to it, or of an energy, with the
/// time until there is more. A touch explains it.
class ResourceBar final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(ResourceBar, QorCore::QorBehaviour);

public:
    /// Gems never fill the bar, and energies show their maximum.
    enum class DisplayType { ValueAndFill, ValueOnly, ValueAndMaxValue, ValueMaxAndFill };

    const GameLogic::EntityConfigId& Entity() const { return _entity; }
    void SetEntity(const GameLogic::EntityConfigId& entity);
    /// Such a bar shows 0 until the player's progress moves on.
    bool IsDisabled() const { return _isDisabled; }
    void SetIsDisabled(bool isDisabled);

    void SetValues(int current, int max);
    /// Shows that something has arrived, as when the amount grows.
    void ExecuteDeliveryFlash();

protected:
    void OnRestored() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void ApplyCustomization();
    void RefreshValues();

    DisplayType _displayType {};
    // What the template says; the energy counts when there are both.
    GameLogic::CurrencyType _currency = GameLogic::CurrencyType::Gems;
    GameLogic::EnergyType _energy {};
    Engine::Handle<Engine::Slider> _slider;
    Engine::Handle<Engine::Image> _sliderFill;
    /// The ring around gems.
    Engine::Handle<Engine::SceneObject> _sliderBorder;
    Engine::Handle<Engine::Image> _icon;
    Engine::Handle<QorCore::QorTextUI> _label;
    Engine::Handle<QorCore::QorTextUI> _countdownTimer;
    Engine::Handle<GameProgressManager> _progressManager;
    Engine::Handle<ActivityManager> _activityManager;

    GameLogic::EntityConfigId _entity;
    bool _isDisabled = false;
    std::optional<std::pair<int, int>> _shownValues;
    Subscriptions _heard;
    const QorCore::TaskTag _deliveryFlashTag {"delivery_flash"};
};
ENUM_NAMES(ResourceBar::DisplayType, ValueAndFill, ValueOnly, ValueAndMaxValue, ValueMaxAndFill)

} // namespace Client
