#pragma once

#include <string>

namespace Engine {

struct InputEvent;
class World;

/// The on-screen keyboard of a phone, with the text that it edits. An input field opens it, polls it every frame, and
/// stops editing when it is no longer active.
class TouchKeyboard {
public:
    explicit TouchKeyboard(World& world);

    void Open(std::string text, bool hasSeveralLines, bool correctsTyping = true);
    /// Keeps the text.
    void Close();

    bool IsActive() const { return _isActive; }
    /// Whether it may correct what the player types, for the platform that shows it.
    bool CorrectsTyping() const { return _correctsTyping; }
    /// Whether the player closed it by the back key.
    bool WasCancelled() const { return _wasCancelled; }
    const std::string& Text() const { return _text; }
    void SetText(std::string text) { _text = std::move(text); }

    /// In pixels from the bottom of the screen; 0 when it is unknown.
    float CoveredHeight() const;

private:
    void TakeTyping();
    void Take(const InputEvent& event);

    World& _world;
    std::string _text;
    bool _hasSeveralLines = false;
    bool _correctsTyping = true;
    bool _isActive = false;
    bool _wasCancelled = false;
};

} // namespace Engine
