/*
 * Moves the scale of a button towards a target that the pointer handlers set, by a limited step
 * per frame.
 */
#include "CommonUI/Buttons/ButtonScalerOnEnterAndExit.h"

#include "Engine/Data/Describe.h"

namespace Client {

DESCRIBE_CLASS(ButtonScalerOnEnterAndExit)
{
    describe.Field("button", &ButtonScalerOnEnterAndExit::_button)
        .Field("pressedScale", &ButtonScalerOnEnterAndExit::_buttonPressedScale);
}

void ButtonScalerOnEnterAndExit::OnFrame()
{
    constexpr float LargestStep = 0.08f;
    Engine::SceneObject& button = _button->Object();
    const float scale = button.LocalScale().X;
    if (scale == _targetScale)
        return;
    // From 1 to 1.2 the scale takes three frames: 1.08, 1.16 and 1.2. The clamp shortens the last
    // step, so it doesn't swing around the target.
    const float next = scale + std::clamp(_targetScale - scale, -LargestStep, LargestStep);
    button.SetLocalScale({next, next, 1});
}

} // namespace Client
