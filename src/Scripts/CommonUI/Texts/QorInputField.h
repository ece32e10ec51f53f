#pragma once

#include "CommonUI/Buttons/QorButton.h"
#include "Engine/Core/Event.h"
#include "QorCore/UI/QorTextUI.h"

namespace Engine {

class TouchKeyboard;

} // namespace Engine

namespace Client {

class ParentSizer;

/// A text that the player edits after a tap. Near its limit it shows how many characters are left. It can be submitted
/// by closing the keyboard.
class QorInputField final : public Engine::Component {
    DESCRIBED_CLASS(QorInputField, Engine::Component);

public:
    const std::string& Text() const { return _currentValue; }
    /// Ends the edit.
    void SetText(const std::string& text);
    void Reset();

    /// In UTF-16 units; 0 is none. What is beyond it is cut off.
    int CharacterLimit() const { return _characterLimit; }
    void SetCharacterLimit(int limit);
    /// In place of the template's key.
    void SetPlaceholderKeyOverride(QorCore::TextKey placeholder);

    void StartEdit(const std::string& initialText);
    void StopEdit();
    bool KeyboardOpen() const;
    void SetEditingEnabled(bool isEnabled);
    void Submit() { OnSubmit.Fire(_currentValue); }

    /// Whether the keyboard may correct the text.
    bool AutoCorrectEnabled = true;
    /// The next edit begins with an empty text.
    bool ClearTextOnStartEdit = false;

    /// How much of the main canvas the keyboard covers, in its units.
    float GetKeyboardHeight() const;

    /// Fires when an edit begins in any field.
    static Engine::Event<>& OnNewEditStarted();

    Engine::Event<const std::string&> OnSubmit;
    Engine::Event<> OnEditStart;
    /// The edit has ended without a submission.
    Engine::Event<> OnKeyboardClosed;
    Engine::Event<> OnInputModified;

protected:
    void OnEnable() override { SetCustomization(); }
    void OnFrame() override;
    void OnDisable() override;

private:
    void SetCustomization();
    bool HasSeveralLines() const { return _lineLimit > 1; }
    std::string WithinLimits(const std::string& text) const;
    void UpdateText(const std::string& newValue);
    void ShowText() const;
    void ShowCaret() const;

    std::string _placeholderTextKey;
    bool _tapToEdit = true;
    int _characterLimit = 0;
    bool _limitTextPermanentlyShown = false;
    bool _limitTextNeverShown = false;
    int _lineLimit = 1;
    bool _submitOnClose = false;

    Engine::Handle<QorCore::QorTextUI> _inputText;
    Engine::Handle<QorCore::QorTextUI> _placeholderText;
    // These may be missing.
    Engine::Handle<QorCore::QorTextUI> _characterLimitText;
    /// Below the text, at its beginning.
    Engine::Handle<Engine::Rectangle> _caret;
    Engine::Handle<QorButton> _editButton;
    Engine::Handle<ParentSizer> _textParentSizer;

    std::optional<QorCore::TextKey> _placeholderKeyOverride;
    std::string _currentValue;
    bool _editing = false;
};

} // namespace Client
