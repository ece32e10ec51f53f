#pragma once

#include "Engine/Host/Input.h"

namespace Client {

/// The keys as developers' tools see them: tools can press some, too.
class DebugInput {
public:
    /// Whether the key went down in this frame.
    static bool GetKeyDown(Engine::Key key);
    /// Presses it for the next frame.
    static void SetKeyDown(Engine::Key key);
    static bool ShiftModifierActive();

    /// Whoever presses keys calls this once per frame.
    static void AdvanceFrame();
};

} // namespace Client
