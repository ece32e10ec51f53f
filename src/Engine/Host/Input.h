#pragma once

#include "Engine/Math/Vector2.h"
#include "Support/List.h"

#include <bitset>

namespace Engine {

class World;

/// The keys that the client knows. Phones have only the first, their back button.
enum class Key {
    Escape,
    Enter,
    Backspace,
    Delete,
    Tab,
    Space,
    Left,
    Right,
    Up,
    Down,
    Home,
    End,
    LeftShift,
    RightShift,
    Control,
    A,
    B,
    C,
    D,
    E,
    F,
    G,
    H,
    I,
    J,
    K,
    L,
    M,
    N,
    O,
    P,
    Q,
    R,
    S,
    T,
    U,
    V,
    W,
    X,
    Y,
    Z,
    Count
};

/// One thing that the player did. Positions are pixels of the screen, from its bottom left corner.
struct InputEvent {
    enum class Kind : uint8_t {
        PointerDown,
        PointerMove,
        PointerUp,
        Scroll,
        KeyDown,
        KeyUp,
        Text,
        /// Whatever was held is held no longer, and no release will tell it: the window lost the focus.
        AllLost,
    };

    /// The mouse with its first button. Touches count from 1, and no number comes twice in a run.
    static constexpr int Mouse = 0;

    Kind What;
    int Pointer = Mouse;
    Vector2 Position;
    /// Notches of the wheel, positive to the right and up.
    Vector2 Scroll;
    Engine::Key Key = Engine::Key::Count;
    /// What was typed, one character or more. Also sent while a key is held.
    std::string Text;
};

enum class TouchPhase { Began, Moved, Stationary, Ended, Canceled };

struct Touch {
    int Pointer;
    TouchPhase Phase;
    Vector2 Position;
};

/// What the player does with pointers and keys: as a list of events, and as the state that they led to. Both change
/// only at the start of a frame. The window and tests hand in events alike.
class Input {
public:
    explicit Input(World& world);

    /// What happened since the last frame, in its order.
    const Support::List<InputEvent>& Events() const { return _events; }

    /// Each finger on the screen. One that came and left between two frames is shown as begun in this frame and as
    /// ended in the next.
    const Support::List<Touch>& Touches() const { return _touches; }

    Vector2 MousePosition() const { return _mousePosition; }
    /// Also true when the button was held for less than a frame.
    bool IsMouseHeld() const { return _isMouseHeld || _mouseWentDown; }
    /// Whether the mouse button or a first finger went down in this frame.
    bool PrimaryPointerWentDown() const { return _primaryWentDown; }

    bool IsHeld(Key key) const { return _held[size_t(key)]; }
    bool WentDown(Key key) const { return _wentDown[size_t(key)]; }
    bool WasReleased(Key key) const { return _wasReleased[size_t(key)]; }

    /// Hands in an event. It counts from the next frame on.
    void Post(InputEvent event) { _posted.Add(std::move(event)); }
    /// A number for a new touch.
    int NewPointer() { return ++_lastPointer; }

private:
    using Keys = std::bitset<size_t(Key::Count)>;

    void BeginFrame();
    void Apply(const InputEvent& event);
    void ApplyTouch(const InputEvent& event);
    void ApplyMouse(const InputEvent& event);
    void ForgetHeld();
    void ShowPassingOfTime();

    Support::List<InputEvent> _posted;
    Support::List<InputEvent> _events;

    Support::List<Touch> _touches;
    /// Touches that began in this frame and are over already.
    Support::List<int> _briefTouches;
    Vector2 _mousePosition;
    bool _isMouseHeld = false;
    bool _mouseWentDown = false;
    bool _primaryWentDown = false;
    Keys _held;
    Keys _wentDown;
    Keys _wasReleased;
    int _lastPointer = InputEvent::Mouse;
};

} // namespace Engine
