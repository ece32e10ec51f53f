#pragma once

#include "Engine/Drawing/SceneDrawer.h"
#include "Engine/Host/Window.h"
#include "Engine/TestWorld.h"

#include <SDL.h>

namespace Engine {

/// A world with the game's content that really draws, on a screen that nobody sees.
class PaintedWorld : public TestWorld {
public:
    explicit PaintedWorld(Vector2 size)
    {
        // The driver stays loaded: it never frees some of its memory, which would look like a leak without it.
        setenv("SDL_VIDEODRIVER", "offscreen", true);
        static const int keepsDriver = SDL_InitSubSystem(SDL_INIT_VIDEO) + SDL_GL_LoadLibrary(nullptr);
        EXPECT_EQ(keepsDriver, 0);
        UseContent();
        Part<SceneDrawer>();
        Part<Painter>().KeepItems(true);
        _window.emplace(*this, size);
    }

    /// The screen after one more frame.
    PixelImage Draw()
    {
        Frame();
        return Part<Painter>().ReadScreen();
    }

private:
    std::optional<Window> _window;
};

} // namespace Engine
