#pragma once

#include "Support/Exception.h"

#include <SDL.h>

namespace Engine {

/// Loads the graphics driver for the whole run. What it never frees would look like a leak once it is unloaded.
inline void KeepGraphicsDriver()
{
    static const int failed = SDL_InitSubSystem(SDL_INIT_VIDEO) || SDL_GL_LoadLibrary(nullptr);
    if (failed)
        throw Support::InvalidOperationException(std::string("There is no display: ") + SDL_GetError());
}

/// The same for a screen that nobody sees.
inline void DrawOffscreen()
{
    setenv("SDL_VIDEODRIVER", "offscreen", true);
    KeepGraphicsDriver();
}

} // namespace Engine
