#pragma once

namespace Engine {

/// Numbers the graphics contexts of a run. GPU objects are lost with the context in which they were made.
class GpuContext {
public:
    /// The current context; 0 when there is none.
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
