#pragma once

#include "Engine/Math/Vector2.h"
#include "Input.h"

#include <map>

struct SDL_Window;
union SDL_Event;

namespace Engine {

/// The game's window, or the whole screen of a phone: what is drawn on, and where input comes from. Without a display
/// SDL's driver "offscreen" draws all the same.
class Window {
public:
    /// In pixels. Without a size it is an upright window that suits the display.
    explicit Window(World& world, Vector2 size = {});
    ~Window();
    Window(const Window&) = delete;
    Window& operator=(const Window&) = delete;

    /// Goes over to another world, once the first one is gone.
    void Serve(World& world);

    /// Passes on what the window has to do with.
    void Handle(const SDL_Event& event);
    /// Shows what has been drawn, and waits for the display when it is faster than that.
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
    /// SDL's numbers of the fingers on the screen, and ours.
    std::map<int64_t, int> _fingers;
};

} // namespace Engine
