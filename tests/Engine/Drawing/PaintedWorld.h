#pragma once

#include "Engine/Drawing/GpuContext.h"
#include "Engine/Drawing/SceneDrawer.h"
#include "Engine/Files/ShippedFiles.h"
#include "Engine/Host/Screen.h"
#include "Engine/TestWorld.h"

#include <SDL.h>

namespace Engine {

/// A graphics context without a display.
class OffscreenContext {
public:
    explicit OffscreenContext(Vector2 size)
    {
        // The driver stays loaded: it never frees some of its memory, which would look like a leak without it.
        static const bool isLoaded = LoadDriver();
        EXPECT_TRUE(isLoaded) << SDL_GetError();
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        _window = SDL_CreateWindow("", 0, 0, int(size.X), int(size.Y), SDL_WINDOW_OPENGL);
        _context = SDL_GL_CreateContext(_window);
        EXPECT_TRUE(_context) << SDL_GetError();
        GpuContext::Begin();
    }

    ~OffscreenContext()
    {
        GpuContext::End();
        SDL_GL_DeleteContext(_context);
        SDL_DestroyWindow(_window);
    }

private:
    static bool LoadDriver()
    {
        setenv("SDL_VIDEODRIVER", "offscreen", 1);
        return SDL_Init(SDL_INIT_VIDEO) == 0 && SDL_GL_LoadLibrary(nullptr) == 0;
    }

    SDL_Window* _window;
    SDL_GLContext _context;
};

/// A world with the game's pictures and fonts that really draws.
class PaintedWorld {
    OffscreenContext _context;
    ShippedFiles _files;

public:
    TestWorld World;

    explicit PaintedWorld(Vector2 size) : _context(size), _files({"content", BUILT_CONTENT})
    {
        World.Resources().SetFileReader([this](const std::string& name) {
            const auto own = _ownFiles.find(name);
            return own == _ownFiles.end() ? _files.Read(name) : own->second;
        });
        World.Part<Screen>().SetSize(size);
        World.Part<SceneDrawer>();
        World.Part<Painter>().KeepItems(true);
    }

    void AddFile(const std::string& name, const std::string& text) { _ownFiles[name] = text; }

    /// The screen after one more frame.
    PixelImage Draw()
    {
        World.Frame();
        return World.Part<Painter>().ReadScreen();
    }

private:
    std::map<std::string, std::string> _ownFiles;
};

} // namespace Engine
