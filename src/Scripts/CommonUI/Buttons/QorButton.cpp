/*
 * Turns pointer events into a sound, a visible press and counted clicks. Presses and releases go
 * through ShowButtonFeedback, which keeps _isPressed and shows the chosen kind of feedback; a
 * click has to pass the interactable flag and then the gate that all buttons share. The sound is
 * loaded on enabling and released on disabling. LongClickQorButton adds a timer that can drop the
 * click after a long press, and ToggleButton moves its mark along with the press.
 */
#include "CommonUI/Buttons/QorButton.h"

#include "CommonUI/Buttons/ClickGate.h"
#include "CommonUI/Styles/AnimationStyles.h"
#include "CommonUI/Styles/UiStyles.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "QorCore/Components/ActionExtension.h"
#include "QorCore/Components/ComponentExtension.h"
#include "QorCore/Tasks/TaskManager.h"
#include "QorCore/Time/TimeProvider.h"

namespace Client {

using namespace QorCore;
using Engine::Handle;
using Engine::PointerEvent;
using Engine::SceneObject;

DESCRIBE_CLASS(QorButton)
{
    describe.Field("image", &QorButton::_buttonImage)
        .Field("icon", &QorButton::_buttonIcon)
        .Field("label", &QorButton::_buttonText)
        .Field("pressedSprite", &QorButton::_buttonPressedSprite)
        .Field("feedback", &QorButton::_buttonFeedback)
        .Field("sound", &QorButton::_clickSfxReference);
}

DESCRIBE_CLASS(LongClickQorButton) { }

DESCRIBE_CLASS(ToggleButton)
{
    describe.Field("toggleObjects", &ToggleButton::_toggleObjects).Field("mark", &ToggleButton::_toggle);
}

bool QorButton::IsClickingAllowed()
{
    return ClickGate::Instance().Admit();
}

void QorButton::OnPointerClick(PointerEvent&)
{
    // The flag is asked first, because a yes from the gate blocks other buttons for two frames and
    // must not be spent on a button that does nothing.
    if (!_isInteractable || !IsClickingAllowed())
        return;
    // The action may replace itself or destroy the button.
    const std::function<void()> onClick = OnClick;
    Fire(onClick);
}

void QorButton::OnPointerDown(PointerEvent&)
{
    ShowButtonFeedback(true);
}

void QorButton::OnPointerUp(PointerEvent&)
{
    ShowButtonFeedback(false);
}

static Routine AnimateButtonScale(Handle<SceneObject> button, bool isPressed)
{
    constexpr float ButtonPressedScale = 0.92f;
    const float start = isPressed ? 1 : ButtonPressedScale;
    const float target = isPressed ? ButtonPressedScale : 1;
    Task::Current().AddFinalizer(Engine::WhileAlive(button, [button, target] {
        button->SetLocalScale({target, target, 1});
    }));
    const auto* const animation = &AnimationStyles::Instance().ButtonScaleAnimation;
    // A press runs 1.5 times as fast as a release: a Duration of 0.3 gives 0.2 seconds. The clamp
    // cuts off a curve that overshoots, so the scale stays between 0.92 and 1.
    co_yield Task::GenericTween(animation->Duration / (isPressed ? 1.5f : 1.0f), [=](float phase) {
        const float scale = std::lerp(start, target, std::clamp(animation->CurvePhase(phase), 0.0f, 1.0f));
        if (button)
            button->SetLocalScale({scale, scale, 1});
    });
}

void QorButton::ShowButtonFeedback(bool isPressed)
{
    // Returns before _isPressed changes, so whoever turns off a pressed button has to show the
    // release first.
    if (!_isInteractable)
        return;
    _isPressed = isPressed;
    if (isPressed && _heldSound.HasValidKey())
        _heldSound.Play();
    Fire(OnPointerUpAndDown, isPressed);
    switch (_buttonFeedback) {
    case ButtonFeedback::Scale:
        // The running tween ends first, as two of them would both set the scale.
        TaskManager::KillAllWithTag(_scaleTag);
        if (IsActiveAndEnabled())
            StartTask(*this, AnimateButtonScale(Object(), isPressed), {_scaleTag});
        else
            Object().SetLocalScale({1, 1, 1});
        break;
    case ButtonFeedback::Highlight:
        SetHighlighted(isPressed);
        break;
    case ButtonFeedback::SpriteSwap:
        // Remembers the normal look at the first swap, unless SetButtonSprites gave one. By the
        // time of the release, the image shows the pressed sprite.
        if (!_buttonSprite)
            _buttonSprite = ButtonImage()->GetSprite();
        ButtonImage()->SetSprite((isPressed ? _buttonPressedSprite : _buttonSprite).Get());
        break;
    default:
        break;
    }
}

/// The material of such a button takes red as saturation and blue as brightness; 0.5 leaves them as they are.
void QorButton::SetHighlighted(bool isHighlighted)
{
    constexpr float Neutral = 0.5f, HighlightedSaturation = 0.4f, HighlightedBrightness = 0.8f;
    Engine::Color color = ButtonImage()->GetColor();
    color.R = isHighlighted ? HighlightedSaturation : Neutral;
    color.B = isHighlighted ? HighlightedBrightness : Neutral;
    ButtonImage()->SetColor(color);
}

void QorButton::SetIsInteractable(bool isInteractable)
{
    // The release is not reported any more.
    if (!isInteractable && _isPressed)
        ShowButtonFeedback(false);
    // Changes last, since ShowButtonFeedback ignores a button whose flag is already off.
    _isInteractable = isInteractable;
}

void QorButton::SetInteractable(bool isInteractable)
{
    SetIsInteractable(isInteractable);
    if (Engine::Image* image = ButtonImage())
        image->SetMaterial(isInteractable ? nullptr : UiStyles::Instance().GrayscaleMaterial.Get());
}

Engine::Image* QorButton::ButtonImage() const
{
    return _buttonImage ? _buttonImage.Get() : Object().Get<Engine::Image>();
}

void QorButton::SetButtonSprites(Engine::Sprite* sprite, Engine::Sprite* pressedSprite)
{
    _buttonSprite = sprite;
    _buttonPressedSprite = pressedSprite;
    ButtonImage()->SetSprite(_isPressed ? pressedSprite : sprite);
}

void QorButton::SetClickSfxReference(const OptionalUiSfxVariantReference& sound)
{
    _clickSfxReference = sound;
    // A disabled button just stores the sound, and OnEnable loads it. A held sound with the same
    // key stays loaded.
    if (!IsActiveAndEnabled() || sound.Key() == _heldSound.Key())
        return;
    _heldSound.Release();
    _heldSound = sound;
    _heldSound.Load();
}

void QorButton::OnEnable()
{
    _heldSound = _clickSfxReference;
    _heldSound.Load();
}

void QorButton::OnDisable()
{
    _heldSound.Release();
    _heldSound = {};
    // The release is not reported any more.
    if (_isPressed)
        ShowButtonFeedback(false);
}

static double Now()
{
    return TimeProvider::Instance().SecondsSinceStartup();
}

void LongClickQorButton::OnPointerDown(PointerEvent& event)
{
    // Each press starts afresh, so a BlockLongPress or an unused discard from the one before has
    // no effect on it.
    _isPointerDown = true;
    _isLongPress = false;
    _isClickDiscarded = false;
    _isLongPressBlocked = false;
    _pointerDownTime = Now();
    QorButton::OnPointerDown(event);
}

void LongClickQorButton::OnFrame()
{
    constexpr double LongPressDuration = 0.7, ClickDurationLimit = 0.9;
    if (!_isPointerDown || _isClickDiscarded || !OnLongClick)
        return;
    const double duration = Now() - _pointerDownTime;
    // Updated before the return below, because the limit passes after the long press has fired. A
    // release after 0.8 seconds gives a long click and a click, one after 1 second the long click
    // alone.
    _isClickDiscarded = duration > ClickDurationLimit;
    if (_isLongPress || _isLongPressBlocked || duration <= LongPressDuration)
        return;
    // Set even if the checks below refuse, so a refused long press is not tried again in the next
    // frame.
    _isLongPress = true;
    const std::function<void()> onLongClick = OnLongClick;
    // Another finger may have opened something meanwhile.
    if (IsInteractable() && ClickGate::Instance().IsOpen())
        onLongClick();
}

/// A click need not follow.
void LongClickQorButton::OnPointerUp(PointerEvent& event)
{
    _isPointerDown = false;
    QorButton::OnPointerUp(event);
}

void LongClickQorButton::OnPointerExit(PointerEvent&)
{
    _isPointerDown = false;
}

void LongClickQorButton::OnDisable()
{
    _isPointerDown = false;
    QorButton::OnDisable();
}

void LongClickQorButton::OnPointerClick(PointerEvent& event)
{
    if (OnLongClick) {
        _isPointerDown = false;
        _isLongPress = false;
        // The discard is used up by the click that it drops.
        if (std::exchange(_isClickDiscarded, false))
            return;
    }
    QorButton::OnPointerClick(event);
}

void ToggleButton::ShowButtonFeedback(bool isPressed)
{
    QorButton::ShowButtonFeedback(isPressed);
    // Still true while SetIsInteractable turns off a pressed button, so the objects return to 0.
    // The whole position is overwritten, so they must rest at the origin of their parent.
    if (IsInteractable())
        _toggleObjects->SetLocalPosition({0, isPressed ? -5.0f : 0, 0});
}

} // namespace Client
