#pragma once

namespace Client {

/// The phone's status bar. On Android these requests do nothing.
class StatusBarManager {
public:
    static void Show(bool /*isShow*/) { }
    static void BarStyle(int /*style*/) { }
    static void BarAnim(int /*anim*/) { }
};

} // namespace Client
