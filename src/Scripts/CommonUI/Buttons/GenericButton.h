#pragma once

#include "CommonUI/Buttons/QorButton.h"
#include "CommonUI/Styles/UiStyles.h"

namespace Client {

class ParentSizer;

/// The kinds of buttons; all but the first have a fixed look.
DEFINE_ENUM(
    GenericButtonType, Default = 0, Close = 1, Info = 2, Gear = 3, Search = 4, Hamburger = 5, Inbox = 6, Pause = 10);

/// Describes a button that a dialog or an information box creates.
struct ButtonInfo {
    QorCore::TextKey TextKey;
    std::function<void()> OnClick;
    GenericButtonStyle Style = GenericButtonStyle::Blue;
};

/// A button in the looks of the game: a style, a size, and a text or icon. The rest comes from the style sheet:
///
///     Buy :button-green text=shop.buy
class GenericButton final : public Engine::Component {
    DESCRIBED_CLASS(GenericButton, Engine::Component);

public:
    void Configure(const ButtonInfo& info) { Configure(info.TextKey, info.OnClick, info.Style); }
    /// Without a key there is no label. The style None keeps the current one.
    void Configure(
        QorCore::TextKey key, std::function<void()> onClick, GenericButtonStyle style = GenericButtonStyle::None);

    void SetOnClick(std::function<void()> onClick) { Button().OnClick = std::move(onClick); }
    bool IsInteractable() { return Button().IsInteractable(); }
    /// A button that is not interactable looks disabled.
    void SetIsInteractable(bool isInteractable);

    void SetKey(QorCore::TextKey key);
    void SetSprite(Engine::Sprite* icon);
    void SetStyle(GenericButtonStyle style);
    void SetSize(GenericButtonSize size);

    GenericButtonType Type() const { return _genericButtonType; }
    GenericButtonStyle Style() const { return _style; }
    GenericButtonSize Size() const { return _size; }
    GenericButtonSizeData GetSize() const;
    Engine::Rectangle& Rectangle() const { return *Engine::Rectangle::Of(Object()); }

    /// The button that takes the clicks, made when it is first asked for.
    QorButton& Button();

protected:
    void OnEnable() override { RefreshContents(); }

private:
    void RefreshContents();
    void ShowPress(bool isPressed);

    GenericButtonType _genericButtonType {};
    std::string _staticButtonText;
    Engine::Handle<Engine::Sprite> _sprite;
    GenericButtonStyle _style {};
    GenericButtonSize _size {};
    /// Replaces the sound of the style.
    QorCore::OptionalUiSfxVariantReference _clickSfxReferenceOverride;
    GenericButtonSizeData _customSize;

    Engine::Handle<QorButton> _qorButton;
    Engine::Handle<ParentSizer> _textParentSizer;
    QorCore::TextKey _currentTextKey;
};

} // namespace Client
