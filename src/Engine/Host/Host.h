#pragma once

#include "Device.h"
#include "Engine/Core/Event.h"
#include "Support/List.h"

#include <memory>
#include <optional>

namespace Engine {

class World;

/// What only the operating system can do. The base class only records the calls, for tests; the window implements them.
class Platform {
public:
    virtual ~Platform() = default;

    /// Gets only addresses that Host has checked.
    virtual void OpenAddress(const std::string& address) { OpenedAddresses.Add(address); }
    virtual void MoveToBackground() { ++BackgroundRequests; }
    virtual void SetClipboardText(const std::string& text) { Clipboard = text; }
    virtual std::string ClipboardText() { return Clipboard; }

    virtual void ShowTouchKeyboard(bool) { }
    /// In pixels.
    virtual float TouchKeyboardHeight() { return 0; }

    Support::List<std::string> OpenedAddresses;
    int BackgroundRequests = 0;
    std::string Clipboard;
};

/// The program's life cycle, and what the client asks of the operating system.
class Host {
public:
    explicit Host(World& world);

    /// Ends the program once the running callbacks have returned. Works during a pause, too.
    void Exit(int code);
    /// Asks the system, which then pauses the game.
    void MoveToBackground() { _platform->MoveToBackground(); }
    /// Opens a web page or a mail in the system's program for it. Other kinds of addresses are refused, which is
    /// logged.
    void OpenAddress(const std::string& address);
    /// Opens the game's page in the platform's store.
    void OpenStorePage();

    void SetClipboardText(const std::string& text) { _platform->SetClipboardText(text); }
    std::string ClipboardText() const { return _platform->ClipboardText(); }

    const Engine::Device& Device() const { return _device; }
    void SetDevice(Engine::Device device) { _device = std::move(device); }

    // For parts of the engine. Raised after all components were notified.
    Event<bool> Paused;
    Event<> Ended;

    // Events of the program, from its main loop or from tests. Repeating one changes nothing.

    void SetFocus(bool hasFocus);
    /// Going to the background removes the focus first; coming back restores it last. No frames run in between.
    void SetPaused(bool isPaused);
    /// The player closes the game: a pause, then the end.
    void Close();
    /// Sends the quit notification, the last one for components.
    void End();

    bool IsPaused() const { return _isPaused; }
    /// None while the game is running.
    std::optional<int> ExitCode() const { return _exitCode; }

    Engine::Platform& Platform() const { return *_platform; }
    void SetPlatform(std::unique_ptr<Engine::Platform> platform) { _platform = std::move(platform); }

private:
    World& _world;
    std::unique_ptr<Engine::Platform> _platform = std::make_unique<Engine::Platform>();
    Engine::Device _device = Engine::Device::Read();
    bool _hasFocus = true;
    bool _isPaused = false;
    bool _hasEnded = false;
    std::optional<int> _exitCode;
};

} // namespace Engine
