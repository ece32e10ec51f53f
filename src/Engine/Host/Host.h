#pragma once

#include "Device.h"
#include "Engine/Core/Event.h"
#include "Support/List.h"

#include <memory>
#include <optional>

namespace Engine {

class World;

/// What only the system around the game can do. As it stands it just remembers, as tests need it; the window does it.
class Platform {
public:
    virtual ~Platform() = default;

    /// Only addresses that have been checked come here.
    virtual void OpenAddress(const std::string& address) { OpenedAddresses.Add(address); }
    virtual void MoveToBackground() { ++BackgroundRequests; }
    virtual void SetClipboardText(const std::string& text) { Clipboard = text; }
    virtual std::string ClipboardText() { return Clipboard; }

    virtual bool HasTouchKeyboard() { return false; }
    virtual void ShowTouchKeyboard(bool) { }
    /// In pixels.
    virtual float TouchKeyboardHeight() { return 0; }

    Support::List<std::string> OpenedAddresses;
    int BackgroundRequests = 0;
    std::string Clipboard;
};

/// The life of the game on its machine, and what the client asks of that machine.
class Host {
public:
    explicit Host(World& world);

    /// Ends the program once the running callbacks have returned, also from a pause.
    void Exit(int code);
    /// Asks the system, which answers with a pause.
    void MoveToBackground() { _platform->MoveToBackground(); }
    /// Hands a web page or a mail to the program that is there for it. Other addresses are refused, which is logged.
    void OpenAddress(const std::string& address);
    /// Shows the game at the platform's store.
    void OpenStorePage();

    void SetClipboardText(const std::string& text) { _platform->SetClipboardText(text); }
    std::string ClipboardText() const { return _platform->ClipboardText(); }

    const Engine::Device& Device() const { return _device; }
    void SetDevice(Engine::Device device) { _device = std::move(device); }

    // For parts of the engine: after all components have heard of it.
    Event<bool> Paused;
    Event<> Ended;

    // What happens to the program, told by its loop and by tests. Telling the same twice changes nothing.

    void SetFocus(bool hasFocus);
    /// The background takes the focus first, and the return gives it back last. There are no frames in between.
    void SetPaused(bool isPaused);
    /// The player closes the game: a pause, then the end.
    void Close();
    /// The last that components hear.
    void End();

    bool IsPaused() const { return _isPaused; }
    /// None while the game goes on.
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
