/*
 * Keeps an editable text in step with the on-screen keyboard. StartEdit takes the keyboard over
 * from the field that had it, OnFrame copies in what is typed, and StopEdit fetches the last text
 * and closes the keyboard. Every change of the value goes through UpdateText, which applies the
 * limits, redraws and reports. The shared handle to the edited field and the field's own editing
 * flag are set in StartEdit and cleared in StopEdit.
 */
#include "CommonUI/Texts/QorInputField.h"

#include "CommonUI/Layout/ParentSizer.h"
#include "CommonUI/Layout/ScreenUtils.h"
#include "CommonUI/Styles/ColorStyles.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "Engine/Host/Screen.h"
#include "Engine/Host/TouchKeyboard.h"
#include "Engine/Interface/CanvasText.h"
#include "Support/Text.h"

#include <cmath>

namespace Client {

using QorCore::TextKey;

DESCRIBE_CLASS(QorInputField)
{
    using T = QorInputField;
    describe.Field("placeholderKey", &T::_placeholderTextKey)
        .Field("tapToEdit", &T::_tapToEdit)
        .Field("limit", &T::_characterLimit)
        .Field("alwaysShowsLimit", &T::_limitTextPermanentlyShown)
        .Field("neverShowsLimit", &T::_limitTextNeverShown)
        .Field("lines", &T::_lineLimit)
        .Field("submitsOnClose", &T::_submitOnClose)
        .Field("shown", &T::_inputText)
        .Field("placeholder", &T::_placeholderText)
        .Field("charactersLeft", &T::_characterLimitText)
        .Field("caret", &T::_caret)
        .Field("button", &T::_editButton)
        .Field("sizer", &T::_textParentSizer);
}

namespace {

/// There is one keyboard.
Engine::Handle<QorInputField> edited;

// Held by the current world, so that all fields share one event.
struct EditEvents {
    Engine::Event<> Started;
};

Engine::TouchKeyboard& Keyboard()
{
    return Engine::World::Current().Part<Engine::TouchKeyboard>();
}

} // namespace

// ---- The text ------------------------------------------------------------------------------------------------------

void QorInputField::SetText(const std::string& text)
{
    UpdateText(text);
    if (!_editing)
        return;
    // The keyboard gets the text before it closes, because StopEdit later reads the keyboard's
    // text back as the final value.
    Keyboard().SetText(_currentValue);
    Keyboard().Close();
}

void QorInputField::Reset()
{
    UpdateText("");
    if (_editing)
        Keyboard().SetText("");
}

/// The break of a line too many becomes a blank, so that no word is lost.
std::string QorInputField::WithinLimits(const std::string& text) const
{
    std::string cut = _characterLimit > 0 ? Support::CutToUtf16Length(text, _characterLimit) : text;
    int line = 1;
    for (char& letter : cut) {
        // Counts the lines while going through the text: with a limit of 2, "a\nb\nc" becomes
        // "a\nb c". One character replaces another, so the length set by the cut above still
        // holds.
        if (letter == '\n' && ++line > _lineLimit)
            letter = ' ';
    }
    return cut;
}

void QorInputField::UpdateText(const std::string& newValue)
{
    const std::string former = std::exchange(_currentValue, WithinLimits(newValue));
    const bool isCut = _currentValue != newValue;
    // The keyboard must get the shortened text too, or OnFrame would bring the long one back in
    // the next frame.
    if (isCut && _editing)
        Keyboard().SetText(_currentValue);
    ShowText();
    // OnFrame passes the keyboard's text every frame, so an unchanged text has to stay silent.
    if (!isCut && _currentValue != former)
        OnInputModified.Fire();
}

void QorInputField::ShowText() const
{
    constexpr int FewLeft = 4;
    // Nothing is lost by skipping a hidden field: OnEnable runs SetCustomization, which ends in a
    // redraw.
    if (!IsActiveAndEnabled())
        return;
    std::string shown = _currentValue;
    // Blanks at the end have no width, so the caret would not move.
    for (size_t end = shown.size(); _editing && end > 0 && shown[end - 1] == ' '; --end)
        shown.replace(end - 1, 1, "\u00A0");
    // With several lines the caret is a letter of the text.
    if (_editing && HasSeveralLines())
        shown += '|';
    _inputText->SetLiteralText(Engine::PlainText(shown));
    // The end of the text stays visible while the player writes.
    using Part = Engine::CanvasText::Part;
    _inputText->SetSeenPart(HasSeveralLines() ? Part::All : _editing ? Part::End : Part::Beginning);
    // A text of blanks alone counts as empty here, though the value itself keeps them.
    _placeholderText->Object().SetActive(!_editing && Support::Trim(_currentValue).empty());
    ShowCaret();
    if (!_characterLimitText)
        return;
    const int left = std::max(_characterLimit - Support::Utf16Length(_currentValue), 0);
    // With a limit of 20, a text of 17 units leaves 3 and shows the warning; 16 units leave 4 and
    // show nothing unless the number is permanent. Without a limit the number left would be 0,
    // hence the separate check of the limit.
    const bool isShown = !_limitTextNeverShown && _characterLimit > 0 && (_limitTextPermanentlyShown || left < FewLeft);
    _characterLimitText->Object().SetActive(isShown);
    const TextKey number = TextKey::Number(left);
    const auto warn = [](const TextKey& text) {
        return TextKey::Color(text, ColorStyles::Instance().GetColor(ColorStyle::Negative));
    };
    if (isShown)
        _characterLimitText->SetKey({"common.charactersleft", left < FewLeft ? warn(number) : number});
}

/// Blinks where the next letter comes.
void QorInputField::ShowCaret() const
{
    constexpr float Gap = 4;
    if (!_caret)
        return;
    const double time = Engine::World::Current().Clock().UnscaledTime();
    // Visible for the first 0.6 of each second. Unscaled time keeps it blinking when the game's
    // time is slowed or paused.
    _caret->Object().SetActive(_editing && !HasSeveralLines() && std::fmod(time, 1) < 0.6);
    // A text wider than its field shows its end, so the caret stops at the field's edge: 120 wide
    // in a field of 100 puts it at 104, gap included.
    const float width = std::min(_inputText->PreferredSize().X, _inputText->GetRectangle().Size().X);
    _caret->SetAnchoredPosition({width + Gap, 0});
}

// ---- How it is set up ----------------------------------------------------------------------------------------------

void QorInputField::SetCharacterLimit(int limit)
{
    _characterLimit = limit;
    SetCustomization();
}

void QorInputField::SetPlaceholderKeyOverride(TextKey placeholder)
{
    _placeholderKeyOverride = std::move(placeholder);
    SetCustomization();
}

void QorInputField::SetCustomization()
{
    // The override wins over the template's key. With neither, the placeholder's text is left as
    // it is.
    if (_placeholderKeyOverride || !_placeholderTextKey.empty())
        _placeholderText->SetKey(_placeholderKeyOverride.value_or(TextKey(_placeholderTextKey)));
    _inputText->SetWraps(HasSeveralLines());
    if (_textParentSizer)
        _textParentSizer->SetEnabled(!HasSeveralLines());
    if (_tapToEdit && _editButton) {
        _editButton->OnClick = Engine::WhileAlive(Engine::Handle<QorInputField>(*this), [this] {
            // A tap while this field's keyboard is already open must not start the edit again.
            if (!KeyboardOpen())
                StartEdit(_currentValue);
        });
    }
    // Applies the limits to the present text again, so that a lower character limit cuts it at
    // once, and redraws it.
    UpdateText(_currentValue);
}

// ---- Writing -------------------------------------------------------------------------------------------------------

Engine::Event<>& QorInputField::OnNewEditStarted()
{
    return Engine::World::Current().Part<EditEvents>().Started;
}

void QorInputField::StartEdit(const std::string& initialText)
{
    // The former field must finish before the keyboard is opened anew, since its StopEdit still
    // reads its last text from there.
    if (edited && edited != this)
        edited->StopEdit();
    edited = this;
    OnNewEditStarted().Fire();
    OnEditStart.Fire();
    _editing = true;
    // The request to clear holds for one edit and goes before the initial text. An empty initial
    // text keeps the current value.
    if (std::exchange(ClearTextOnStartEdit, false))
        UpdateText("");
    else if (!initialText.empty())
        UpdateText(initialText);
    Keyboard().Open(_currentValue, HasSeveralLines(), AutoCorrectEnabled);
    // UpdateText may not have run above, and the caret, placeholder and visible part depend on the
    // edit having begun.
    ShowText();
}

void QorInputField::OnFrame()
{
    if (!_editing)
        return;
    if (Keyboard().IsActive())
        return UpdateText(Keyboard().Text());
    // Read before StopEdit closes the keyboard.
    const bool isSubmitted = _submitOnClose && !Keyboard().WasCancelled();
    // First, since subscribers may set another text.
    StopEdit();
    if (isSubmitted)
        Submit();
    else
        OnKeyboardClosed.Fire();
}

// Ends the edit without firing OnSubmit or OnKeyboardClosed; OnFrame does that when the keyboard
// was closed. Further calls do nothing.
void QorInputField::StopEdit()
{
    if (!std::exchange(_editing, false))
        return;
    // Fetched before closing, so that letters typed since the last frame are kept. As the editing
    // flag is already off, UpdateText then leaves the keyboard alone.
    const std::string written = Keyboard().Text();
    Keyboard().Close();
    edited = nullptr;
    UpdateText(written);
}

void QorInputField::OnDisable()
{
    StopEdit();
}

void QorInputField::SetEditingEnabled(bool isEnabled)
{
    if (_editButton)
        _editButton->SetIsInteractable(isEnabled);
    if (!isEnabled)
        StopEdit();
}

bool QorInputField::KeyboardOpen() const
{
    return _editing && Keyboard().IsActive();
}

float QorInputField::GetKeyboardHeight() const
{
    if (!KeyboardOpen())
        return 0;
    const float screenHeight = Engine::World::Current().Part<Engine::Screen>().Size().Y;
    // Converts screen units into canvas units: 800 covered of a screen 2000 high, on a canvas 1000
    // high, gives 400.
    return Keyboard().CoveredHeight() * ScreenUtils::MainCanvasRectangle().Size().Y / screenHeight;
}

} // namespace Client
