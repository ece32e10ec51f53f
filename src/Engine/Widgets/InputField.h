#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Interface/CanvasText.h"
#include "Engine/Pointer/PointerHandlers.h"

namespace Engine {

/// A text that the player edits with keys or the touch keyboard. A click starts the editing; a click elsewhere, the
/// enter key or closing the keyboard ends it.
class InputField final : public Component, public PointerClickHandler {
    DESCRIBED_CLASS(InputField, Component);

public:
    const std::string& Text() const { return _text; }
    /// Cuts off what exceeds the limit.
    void SetText(std::string text);
    void SetTextQuietly(std::string text);

    /// In UTF-16 units; 0 is none.
    int CharacterLimit() const { return _limit; }
    void SetCharacterLimit(int limit);
    bool HasSeveralLines() const { return _hasSeveralLines; }
    void SetSeveralLines(bool several) { _hasSeveralLines = several; }

    bool IsInteractable() const { return _isInteractable; }
    void SetInteractable(bool isInteractable);

    bool IsEdited() const;
    void Edit();
    void StopEditing();

    Event<const std::string&> Changed;
    Event<> EditingEnded;

    void OnPointerClick(PointerEvent&) override { Edit(); }

private:
    void OnRestored() override { Show(); }
    void OnFrame() override;
    void OnDisable() override { StopEditing(); }

    bool IsPointerElsewhere() const;
    void Show() const;

    std::string _text;
    int _limit = 0;
    bool _hasSeveralLines = false;
    bool _isInteractable = true;
    Handle<CanvasText> _shown;
    /// Shown while there is no text.
    Handle<SceneObject> _placeholder;
};

} // namespace Engine
