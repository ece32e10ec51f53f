#pragma once

#include "Engine/Interface/Image.h"
#include "Engine/Pointer/PointerHandlers.h"
#include "QorCore/Audio/SoundReferences.h"
#include "QorCore/UI/QorTextUI.h"

namespace Client {

/// The look of a pressed button. The last two leave it to others.
DEFINE_ENUM(ButtonFeedback, None = 0, Scale = 1, Highlight = 2, SpriteSwap = 4, ControlledByHandler = 100,
    NoFeedbackRequired = 101);

/// Something that the player can press. It plays a sound, shows the press and reports clicks: at most one within two
/// frames, of all buttons together.
class QorButton : public QorCore::QorBehaviour,
                  public Engine::PointerClickHandler,
                  public Engine::PointerDownHandler,
                  public Engine::PointerUpHandler {
    DESCRIBED_CLASS(QorButton, QorCore::QorBehaviour);

public:
    /// Whether a click counts now. True refuses all further clicks in this frame and the next one.
    static bool IsClickingAllowed();

    std::function<void()> OnClick;
    /// True for a press, false for a release.
    std::function<void(bool)> OnPointerUpAndDown;

    bool IsInteractable() const { return _isInteractable; }
    void SetIsInteractable(bool isInteractable);
    /// The same, and it turns gray.
    void SetInteractable(bool isInteractable);

    // What it is made of; null when there is none.

    /// The one on its own object unless the template names another.
    Engine::Image* ButtonImage() const;
    Engine::Image* ButtonIcon() const { return _buttonIcon.Get(); }
    QorCore::QorTextUI* ButtonText() const { return _buttonText.Get(); }
    Engine::Rectangle& Rectangle() const { return *Engine::Rectangle::Of(Object()); }

    void SetButtonSprites(Engine::Sprite* sprite, Engine::Sprite* pressedSprite);
    void SetButtonFeedback(ButtonFeedback feedback) { _buttonFeedback = feedback; }
    void SetClickSfxReference(const QorCore::OptionalUiSfxVariantReference& sound);

    /// Shows a press or a release.
    virtual void ShowButtonFeedback(bool isPressed);

    void OnPointerClick(Engine::PointerEvent& event) override;
    void OnPointerDown(Engine::PointerEvent& event) override;
    void OnPointerUp(Engine::PointerEvent& event) override;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void SetHighlighted(bool isHighlighted);

    Engine::Handle<Engine::Image> _buttonImage;
    Engine::Handle<Engine::Image> _buttonIcon;
    Engine::Handle<QorCore::QorTextUI> _buttonText;
    Engine::Handle<Engine::Sprite> _buttonSprite;
    Engine::Handle<Engine::Sprite> _buttonPressedSprite;
    ButtonFeedback _buttonFeedback = ButtonFeedback::Scale;
    QorCore::OptionalUiSfxVariantReference _clickSfxReference;
    /// The sound that is loaded while the button is enabled.
    QorCore::OptionalUiSfxVariantReference _heldSound;

    bool _isPressed = false;
    bool _isInteractable = true;
    QorCore::TaskTag _scaleTag {"ButtonScaleAnimationTaskTag"};
};

/// A button that can also be held.
class LongClickQorButton final : public QorButton, public Engine::PointerExitHandler {
    DESCRIBED_CLASS(LongClickQorButton, QorButton);

public:
    /// After 0.7 seconds, once for each press. A release before 0.9 seconds is a click, too.
    std::function<void()> OnLongClick;

    /// For the press that is under way.
    void BlockLongPress() { _isLongPressBlocked = true; }

    void OnPointerClick(Engine::PointerEvent& event) override;
    void OnPointerDown(Engine::PointerEvent& event) override;
    void OnPointerUp(Engine::PointerEvent& event) override;
    void OnPointerExit(Engine::PointerEvent& event) override;

protected:
    void OnDisable() override;
    void OnFrame() override;

private:
    bool _isPointerDown = false;
    bool _isLongPress = false;
    bool _isClickDiscarded = false;
    bool _isLongPressBlocked = false;
    /// Seconds of the time played.
    double _pointerDownTime = 0;
};

/// A button with a mark for on and off.
class ToggleButton final : public QorButton {
    DESCRIBED_CLASS(ToggleButton, QorButton);

public:
    void SetToggle(bool isToggled) { _toggle->SetActive(isToggled); }

    void ShowButtonFeedback(bool isPressed) override;

private:
    /// Moves down with the label while the button is pressed.
    Engine::Handle<Engine::SceneObject> _toggleObjects;
    Engine::Handle<Engine::SceneObject> _toggle;
};

} // namespace Client
