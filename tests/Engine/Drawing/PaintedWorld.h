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

/// For whoever wants to see it, and names a folder for PICTURES in the environment, as "./test NAME" does.
inline void KeepPicture(const PixelImage& picture, const std::string& name)
{
    const char* const folder = getenv("PICTURES");
    if (!folder || !*folder)
        return;
    std::filesystem::create_directories(folder);
    picture.SavePng(std::string(folder) + "/" + name + ".png");
}

} // namespace Engine
