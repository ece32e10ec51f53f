/*
 * Edits a text through the keyboard service, which is polled once per frame while the field is
 * edited. One shared handle names the edited field, so starting on one field ends the editing of
 * another. Text from the keyboard and from callers takes the same path through SetText, where the
 * limit applies.
 */
#include "InputField.h"

#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "Engine/Host/TouchKeyboard.h"
#include "Support/Text.h"

namespace Engine {

DESCRIBE_CLASS(InputField)
{
    describe.Field("text", &InputField::_text)
        .Field("limit", &InputField::_limit)
        .Field("severalLines", &InputField::_hasSeveralLines)
        .Field("interactable", &InputField::_isInteractable)
        .Field("shown", &InputField::_shown)
        .Field("placeholder", &InputField::_placeholder)
        .Requires<Rectangle>();
}

namespace {

/// The field that is being edited; there is only one.
Handle<InputField> edited;

TouchKeyboard& GetKeyboard()
{
    return World::Current().Part<TouchKeyboard>();
}

} // namespace

void InputField::SetText(std::string text)
{
    const std::string former = _text;
    SetTextQuietly(std::move(text));
    if (_text != former)
        Changed.Fire(_text);
}

void InputField::SetTextQuietly(std::string text)
{
    _text = _limit > 0 ? Support::CutToUtf16Length(text, _limit) : std::move(text);
    // Text that was cut or set by a caller is written back, or the next frame would read the old
    // text again.
    if (IsEdited() && GetKeyboard().Text() != _text)
        GetKeyboard().SetText(_text);
    Show();
}

void InputField::SetCharacterLimit(int limit)
{
    _limit = limit;
    // Setting the same text again applies the new limit, and fires Changed if something was cut
    // off.
    SetText(_text);
}

void InputField::SetInteractable(bool isInteractable)
{
    _isInteractable = isInteractable;
    if (!isInteractable)
        StopEditing();
}

bool InputField::IsEdited() const
{
    return edited == this;
}

void InputField::Edit()
{
    if (!_isInteractable || IsEdited())
        return;
    // The former field must end while the handle still names it, since StopEditing does nothing
    // for a field that isn't edited.
    if (edited)
        edited->StopEditing();
    edited = this;
    GetKeyboard().Open(_text, _hasSeveralLines);
    Show();
}

void InputField::StopEditing()
{
    if (!IsEdited())
        return;
    // Cleared first, so that Show draws the text without the cursor and handlers of EditingEnded
    // may start another edit.
    edited = nullptr;
    GetKeyboard().Close();
    Show();
    EditingEnded.Fire();
}

void InputField::OnFrame()
{
    if (!IsEdited())
        return;
    // Read before the check for the end, so that the last typed characters aren't lost.
    SetText(GetKeyboard().Text());
    if (!GetKeyboard().IsActive() || IsPointerElsewhere())
        StopEditing();
}

bool InputField::IsPointerElsewhere() const
{
    const Input& input = World::Current().Part<Input>();
    if (!input.PrimaryPointerWentDown())
        return false;
    // A touch takes precedence over the mouse position.
    const Vector2 place = input.Touches().IsEmpty() ? input.MousePosition() : input.Touches().First().Position;
    return !Rectangle::Of(Object())->Contains(place);
}

void InputField::Show() const
{
    if (_shown) {
        _shown->SetText(PlainText(_text) + (IsEdited() ? "|" : ""));
        _shown->SetWraps(_hasSeveralLines);
        // While typing, the end of the text must be visible.
        _shown->SetSeenPart(IsEdited() ? CanvasText::Part::End : CanvasText::Part::Beginning);
    }
    if (_placeholder)
        _placeholder->SetActive(_text.empty() && !IsEdited());
}

} // namespace Engine
