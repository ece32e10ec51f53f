#pragma once

#include "Engine/Host/Input.h"

namespace Client {

/// The keys for developers' tools, which can also simulate key presses.
class DebugInput {
public:
    /// Whether the key went down in this frame.
    static bool GetKeyDown(Engine::Key key);
    /// Simulates a press in the next frame.
    static void SetKeyDown(Engine::Key key);
    static bool ShiftModifierActive();

    /// To be called once per frame by tools that simulate presses.
    static void AdvanceFrame();
};

} // namespace Client
