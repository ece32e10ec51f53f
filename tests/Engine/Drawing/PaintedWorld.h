#pragma once

#include "Engine/Drawing/SceneDrawer.h"
#include "Engine/Host/GraphicsDriver.h"
#include "Engine/Host/Screen.h"
#include "Engine/Host/Window.h"
#include "Engine/TestWorld.h"

namespace Engine {

/// An invisible window to draw to. Worlds draw nothing without one, which is faster.
class OffscreenWindow {
public:
    explicit OffscreenWindow(HeadlessWorld& world) : _world(world)
    {
        DrawOffscreen();
        world.Part<SceneDrawer>();
        _window.emplace(world, world.Part<Screen>().Size());
    }

    /// The screen after a frame of that many seconds.
    PixelImage Draw(double seconds = 0)
    {
        _world.Frame(seconds);
        return _world.Part<Painter>().ReadScreen();
    }

private:
    HeadlessWorld& _world;
    std::optional<Window> _window;
};

/// A world with the game's content that draws from the start.
class PaintedWorld : public TestWorld {
public:
    explicit PaintedWorld(Vector2 size)
    {
        UseContent();
        Part<Painter>().KeepItems(true);
        Part<Screen>().SetSize(size);
        _window.emplace(*this);
    }

    /// The screen after one more frame.
    PixelImage Draw() { return _window->Draw(1.0 / 60); }

private:
    std::optional<OffscreenWindow> _window;
};

/// Saves the picture when the environment variable PICTURES names a folder, as "./test NAME" does.
inline void KeepPicture(const PixelImage& picture, const std::string& name)
{
    const char* const folder = getenv("PICTURES");
    if (!folder || !*folder)
        return;
    std::filesystem::create_directories(folder);
    picture.SavePng(std::string(folder) + "/" + name + ".png");
}

} // namespace Engine
