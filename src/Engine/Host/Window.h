#pragma once

#include "Engine/Math/Vector2.h"
#include "Input.h"

#include <map>

struct SDL_Window;
union SDL_Event;

namespace Engine {

/// The game's window, or the whole screen of a phone: the target of drawing and the source of input. Without a display
/// SDL's driver "offscreen" still draws.
class Window {
public:
    /// In pixels. Without a size it is an upright window that suits the display.
    explicit Window(World& world, Vector2 size = {});
    ~Window();
    Window(const Window&) = delete;
    Window& operator=(const Window&) = delete;

    /// Switches to a new world after the old one was destroyed.
    void Serve(World& world);

    /// Handles the events that concern the window.
    void Handle(const SDL_Event& event);
    /// Presents the frame, and waits for the display when it is faster than that.
    void Show();

private:
    void MeasureScreen();
    void HandleWindow(uint8_t event);
    void HandleFinger(const SDL_Event& event);
    void HandleMouse(InputEvent::Kind kind, int x, int y);
    Vector2 ToScreen(float fromLeft, float fromTop) const;

    World* _world = nullptr;
    SDL_Window* _window = nullptr;
    void* _drawing = nullptr;
    /// Maps SDL's finger ids to pointer numbers.
    std::map<int64_t, int> _fingers;
};

} // namespace Engine
