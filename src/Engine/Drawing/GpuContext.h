#pragma once

namespace Engine {

/// Numbers the graphics contexts of a run. What was made in one of them is gone with it.
class GpuContext {
public:
    /// The context that commands go to now; 0 when nothing can be drawn.
    static int Current() { return _current; }

    /// A context has been made current on this thread.
    static void Begin() { _current = ++_last; }
    /// The context is about to be destroyed.
    static void End() { _current = 0; }

private:
    static inline int _current = 0;
    static inline int _last = 0;
};

} // namespace Engine
