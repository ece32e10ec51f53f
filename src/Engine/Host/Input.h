#pragma once

#include "Engine/Math/Vector2.h"
#include "Support/List.h"

#include <bitset>

namespace Engine {

class World;

/// The keys that the client uses. Phones have only the first, their back button.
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

/// One action of the player. Positions are pixels of the screen from its bottom left corner.
struct InputEvent {
    enum class Kind : uint8_t {
        PointerDown,
        PointerMove,
        PointerUp,
        Scroll,
        KeyDown,
        KeyUp,
        Text,
        /// The window lost the focus: everything counts as released, and no release events follow.
        AllLost,
    };

    /// The mouse with its first button. Touches are numbered from 1, and no number is reused in a run.
    static constexpr int Mouse = 0;

    Kind What;
    int Pointer = Mouse;
    Vector2 Position;
    /// Notches of the wheel, positive to the right and up.
    Vector2 Scroll;
    Engine::Key Key = Engine::Key::Count;
    /// The typed text, one character or more. Repeated while a key is held.
    std::string Text;
};

enum class TouchPhase { Began, Moved, Stationary, Ended, Canceled };

struct Touch {
    int Pointer;
    TouchPhase Phase;
    Vector2 Position;
};

/// Pointers and keys, as a list of events and as the resulting state. Both change only at the start of a frame. The
/// window and tests post events in the same way.
class Input {
public:
    explicit Input(World& world);

    /// The events since the last frame, in order.
    const Support::List<InputEvent>& Events() const { return _events; }

    /// Every finger on the screen. A touch that began and ended between two frames appears as begun in this frame and
    /// as ended in the next.
    const Support::List<Touch>& Touches() const { return _touches; }

    Vector2 MousePosition() const { return _mousePosition; }
    /// Also true when the button was held for less than a frame.
    bool IsMouseHeld() const { return _isMouseHeld || _mouseWentDown; }
    /// Whether the mouse button or a first finger went down in this frame.
    bool PrimaryPointerWentDown() const { return _primaryWentDown; }

    bool IsHeld(Key key) const { return _held[size_t(key)]; }
    bool WentDown(Key key) const { return _wentDown[size_t(key)]; }
    bool WasReleased(Key key) const { return _wasReleased[size_t(key)]; }

    /// Adds an event, which takes effect in the next frame.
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
    /// Touches that began in this frame and have ended already.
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
