/*
 * Shows a green arrow that rises or a red one that sinks, fading in and out. It is invisible until
 * AnimateValueChange starts the tween.
 */
#include "CommonUI/Animations/ValueChangeAnimation.h"

#include "Engine/Data/Describe.h"
#include "QorCore/Tasks/TaskManager.h"
#include "QorCore/UI/UiTools.h"

#include <numbers>

namespace Client {

using QorCore::Task;
using QorCore::UiTools;

DESCRIBE_CLASS(ValueChangeAnimation)
{
    describe.Field("arrow", &ValueChangeAnimation::_arrow);
}

void ValueChangeAnimation::OnEnable()
{
    UiTools::SetAlpha(*_arrow, 0);
}

void ValueChangeAnimation::AnimateValueChange(bool increase)
{
    constexpr float Seconds = 0.6f, Distance = 120;
    _arrow->SetColor(increase ? Engine::Color {0, 1, 0} : Engine::Color {1, 0, 0});
    _arrow->Object().SetLocalScale({1, increase ? 1.0f : -1.0f, 1});
    // Ends the tween of an earlier change, as both would move and fade the same arrow.
    QorCore::TaskManager::KillAllWithTag(_arrowAnimationTag);
    QorCore::StartTask(*this,
        Task::GenericTween(Seconds,
            [arrow = _arrow, increase](float phase) {
                arrow->GetRectangle().SetAnchoredPosition({0, Distance * (increase ? phase : 1 - phase)});
                // Alpha rises from 0 to 1 at half time and falls back to 0, so no further step has
                // to hide the arrow.
                UiTools::SetAlpha(*arrow, std::sin(std::numbers::pi_v<float> * phase));
            }),
        {_arrowAnimationTag});
}

} // namespace Client
