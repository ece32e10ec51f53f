/*
 * Implements small components for tuning content: a labelled switch, a clickable character entry
 * and a stress test for animations. The switch and the entry only store what their creator passes
 * in and call it back on input. The stress test compares its copies with the wanted amount in
 * every frame, so a change of the amount takes effect without a further call.
 */
#include "ContentTools.h"

#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "Engine/Host/Screen.h"
#include "QorCore/Components/ActionExtension.h"

namespace Client {

DESCRIBE_CLASS(CharacterConfigTool) { }
DESCRIBE_CLASS(ScreenCaptureTransparency) { }
DESCRIBE_CLASS(EditorScreenSizeMonitor) { }

DESCRIBE_CLASS(CharacterConfigToolOption)
{
    describe.Field("toggle", &CharacterConfigToolOption::_toggle).Field("label", &CharacterConfigToolOption::_label);
}

DESCRIBE_CLASS(RacerConfiguratorWidget) { }

DESCRIBE_CLASS(AnimationsStressTester)
{
    describe.Field("template", &AnimationsStressTester::_template).Field("amount", &AnimationsStressTester::_amount);
}

void CharacterConfigToolOption::Init(const QorCore::TextKey& label, std::function<void(bool)> onToggle, bool isOn)
{
    _label->SetKey(label);
    _toggle->SetOnQuietly(isOn);
    // A repeated Init must not subscribe again, or one click would call back twice. The handler
    // reads _onToggle when it fires, so it uses the newest callback.
    if (!_onToggle)
        _toggle->Changed.Subscribe([this](bool isToggled) { QorCore::Fire(_onToggle, isToggled); });
    _onToggle = std::move(onToggle);
}

void RacerConfiguratorWidget::Initialize(std::string characterId, std::function<void(const std::string&)> selectAction)
{
    _characterId = std::move(characterId);
    _selectAction = std::move(selectAction);
}

void AnimationsStressTester::OnStart()
{
    Engine::World::Current().Part<Engine::Screen>().SetTargetFrameRate(-1);
}

void AnimationsStressTester::OnFrame()
{
    constexpr float Distance = 3;
    if (!_template)
        return;
    while (int(_copies.size()) < _amount) {
        Engine::SceneObject& copy = Engine::Copy(*_template, &Object());
        copy.SetActive(true);
        // The count before adding gives the place: the first three copies lie at 0, -3 and -6.
        copy.SetLocalPosition({0, -Distance * float(_copies.size()), 0});
        _copies.emplace_back(copy);
    }
    // With a negative amount, the limit of 0 keeps the loop from taking the back of an empty list.
    while (int(_copies.size()) > std::max(_amount, 0)) {
        Engine::Destroy(_copies.back().Get());
        _copies.pop_back();
    }
}

void AnimationsStressTester::Reset()
{
    // The loop ends only because each call lowers the child count at once. It removes all
    // children, not just the copies listed.
    while (Object().ChildCount() > 0)
        Engine::DestroyNow(&Object().Child(0));
    _copies.clear();
}

} // namespace Client
