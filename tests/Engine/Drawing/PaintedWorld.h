#pragma once

#include "Engine/Drawing/SceneDrawer.h"
#include "Engine/Host/GraphicsDriver.h"
#include "Engine/Host/Window.h"
#include "Engine/TestWorld.h"

namespace Engine {

/// A world with the game's content that really draws, on a screen that nobody sees.
class PaintedWorld : public TestWorld {
public:
    explicit PaintedWorld(Vector2 size)
    {
        DrawOffscreen();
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
