/*
 * Fills a button with text, icon, style and size, either from its own fields or from a fixed table
 * for special types. Button finds or creates the inner button on first use, and the setters go
 * through it. RefreshContents applies text and icon first and the size last, because the layout
 * depends on which of the two are active and on the font size. A press later shifts just the label
 * and the icon.
 */
#include "CommonUI/Buttons/GenericButton.h"

#include "CommonUI/Layout/ParentSizer.h"
#include "CommonUI/Styles/IconsConfiguration.h"
#include "Engine/Data/Describe.h"

namespace Client {

using namespace Support;
using QorCore::TextKey;

DESCRIBE_CLASS(GenericButton)
{
    describe.Field("type", &GenericButton::_genericButtonType)
        .Field("text", &GenericButton::_staticButtonText)
        .Field("icon", &GenericButton::_sprite)
        .Field("style", &GenericButton::_style)
        .Field("height", &GenericButton::_size)
        .Field("sound", &GenericButton::_clickSfxReferenceOverride)
        .Field("custom", &GenericButton::_customSize)
        .Requires<Engine::Rectangle>();
}

QorButton& GenericButton::Button()
{
    if (_qorButton)
        return *_qorButton;
    // A button that is already among the children is used before the template is copied.
    _qorButton = Object().GetInChildren<QorButton>();
    if (!_qorButton)
        _qorButton = Copy(*UiStyles::Instance().GenericButtonTemplate, &Object());
    // SetSize uses this pointer without a check, so it has to call Button before.
    _textParentSizer = _qorButton->ButtonText()->Object().Get<ParentSizer>();
    _qorButton->OnPointerUpAndDown = Engine::WhileAlive(this, [this](bool isPressed) { ShowPress(isPressed); });
    return *_qorButton;
}

/// The width that an icon before the text takes; 0 when only one of them is shown.
static float WidthOfIconBeforeText(const QorButton& button)
{
    // A font size of 40 gives 54 + 6 = 60.
    constexpr float LinesHigh = 1.35f, Gap = 6;
    const bool hasBoth = button.ButtonIcon()->Object().IsActiveSelf() && button.ButtonText()->Object().IsActiveSelf();
    return hasBoth ? LinesHigh * button.ButtonText()->FontSize() + Gap : 0;
}

// Reads _qorButton directly, so Button must have run before.
void GenericButton::ShowPress(bool isPressed)
{
    // The label is centred on the button's face, above its foot.
    const float height = 10 * GetSize().BorderScale - (isPressed ? 5 : 0);
    const float iconWidth = WidthOfIconBeforeText(*_qorButton);
    Engine::Rectangle& label = _qorButton->ButtonText()->GetRectangle();
    // Both vertical offsets move by the same height, so the label shifts without changing its
    // size.
    label.SetOffsetMin({30 + iconWidth, 40 + height});
    label.SetOffsetMax({-30, -40 + height});
    // Icon and text are centred together.
    const float textWidth = _qorButton->ButtonText()->PreferredSize().X * label.Object().LocalScale().X;
    // An icon of 60 and a text of 200 together span -130 to 130, which puts the middle of the icon
    // at -100, half the text width to the left. An icon alone sits in the middle.
    _qorButton->ButtonIcon()->Object().SetLocalPosition({iconWidth > 0 ? -textWidth / 2 : 0, height, 0});
}

// The style None keeps the present one. For types other than Default, the table in RefreshContents
// replaces both the key and the style given here.
void GenericButton::Configure(TextKey key, std::function<void()> onClick, GenericButtonStyle style)
{
    Button().OnClick = std::move(onClick);
    if (style != GenericButtonStyle::None)
        _style = style;
    _currentTextKey = std::move(key);
    RefreshContents();
}

void GenericButton::RefreshContents()
{
    using enum GenericButtonType;
    struct Look {
        GenericButtonType Type;
        const char* Text;
        std::optional<IconType> Icon;
        GenericButtonStyle Style;
        GenericButtonSize Size;
    };
    static constexpr Look Looks[] = {
        {Close, "", IconType::Close, GenericButtonStyle::Red, GenericButtonSize::SmallSquare},
        {Info, "common.question_mark", std::nullopt, GenericButtonStyle::Blue, GenericButtonSize::TinySquare},
        {Gear, "", IconType::Gear, GenericButtonStyle::Blue, GenericButtonSize::SmallSquare},
        {Search, "", IconType::Search, GenericButtonStyle::Blue, GenericButtonSize::SmallSquare},
        {Hamburger, "", IconType::Hamburger, GenericButtonStyle::Blue, GenericButtonSize::SmallSquare},
        {Inbox, "", IconType::Envelope, GenericButtonStyle::Blue, GenericButtonSize::SmallSquare},
        {Pause, "", IconType::Pause, GenericButtonStyle::Blue, GenericButtonSize::SmallSquare},
    };

    if (_genericButtonType == Default) {
        // An empty key falls back to the text set in the description.
        SetKey(_currentTextKey == TextKey() ? _staticButtonText : _currentTextKey);
        SetSprite(_sprite.Get());
        SetStyle(_style);
        SetSize(_size);
        return;
    }
    const auto* const look = std::ranges::find(Looks, _genericButtonType, &Look::Type);
    // A type without a row in the table is an error and isn't drawn as a default button.
    if (look == std::end(Looks))
        throw ArgumentOutOfRangeException("_genericButtonType: " + ToText(_genericButtonType));
    SetKey(look->Text);
    SetSprite(look->Icon ? IconsConfiguration::GetIcon(*look->Icon) : nullptr);
    SetStyle(look->Style);
    SetSize(look->Size);
}

void GenericButton::SetKey(TextKey key)
{
    QorCore::QorTextUI& label = *Button().ButtonText();
    // An empty key hides the label, and its active state then decides in SetSize and
    // WidthOfIconBeforeText how the button is laid out.
    label.Object().SetActive(key != TextKey());
    // Copied before the move in the next line empties the parameter.
    _currentTextKey = key;
    label.SetKey(std::move(key));
}

void GenericButton::SetSprite(Engine::Sprite* icon)
{
    _sprite = icon;
    Engine::Image& image = *Button().ButtonIcon();
    // Without a sprite the icon is hidden and takes no room beside the text.
    image.Object().SetActive(icon);
    image.SetSprite(icon);
}

// The look depends on whether the button is interactable, so this must run again whenever that
// changes. A valid sound set on the button itself wins over the sound of the style.
void GenericButton::SetStyle(GenericButtonStyle style)
{
    _style = style;
    const UiStyles& styles = UiStyles::Instance();
    const GenericButtonStyleData& look = styles.GetGenericButtonStyleData(style);
    QorButton& button = Button();
    button.SetClickSfxReference(_clickSfxReferenceOverride.HasValidKey()
            ? _clickSfxReferenceOverride
            : QorCore::OptionalUiSfxVariantReference(look.ClickSound));
    if (button.IsInteractable()) {
        button.ButtonText()->SetColor(styles.GetCommonColor(CommonColor::White));
        button.SetButtonSprites(look.Sprite.Get(), look.PressedSprite.Get());
    } else {
        Engine::Sprite* const disabled = styles.DisabledGenericButtonGraphic.Get();
        button.ButtonText()->SetColor(styles.GetCommonColor(CommonColor::LightGray));
        button.SetButtonSprites(disabled, disabled);
    }
}

GenericButtonSizeData GenericButton::GetSize() const
{
    return _size == GenericButtonSize::CustomSize ? _customSize : UiStyles::Instance().GetGenericButtonSizeData(_size);
}

void GenericButton::SetSize(GenericButtonSize size)
{
    using Engine::Axis;
    // Stored first, because GetSize reads it.
    _size = size;
    const GenericButtonSizeData data = GetSize();
    QorButton& button = Button();
    // The inner button and the object around it get the same height. The width is set here just
    // for a button without text, which takes the minimum width.
    for (Engine::Rectangle* rectangle : {&button.Rectangle(), &Rectangle()}) {
        rectangle->SetSize(Axis::Vertical, float(data.Height));
        if (!button.ButtonText()->Object().IsActiveSelf())
            rectangle->SetSize(Axis::Horizontal, float(data.MinWidth));
    }
    button.ButtonImage()->SetBorderScale(data.BorderScale);
    // Has to come before the icon width, which is computed from the font size.
    button.ButtonText()->SetFontSize(float(data.TextSize));
    const float iconWidth = WidthOfIconBeforeText(button);
    if (iconWidth > 0)
        button.ButtonIcon()->GetRectangle().SetSize({iconWidth, iconWidth});
    // Makes room for the icon: a border scale of 1 and an icon width of 60 give 59 + 30 = 89.
    _textParentSizer->Margin = int(59 * data.BorderScale + iconWidth / 2);
    _textParentSizer->MinimumWidth = data.MinWidth;
    _textParentSizer->MaximumWidth = data.MaxWidth;
    _textParentSizer->SizeParents();
    // Places label and icon anew, since their offsets depend on the border scale, the font size
    // and the text.
    ShowPress(false);
}

void GenericButton::SetIsInteractable(bool isInteractable)
{
    // Set before SetStyle, which asks the button for this state to choose sprites and text colour.
    Button().SetIsInteractable(isInteractable);
    SetStyle(_style);
}

} // namespace Client
