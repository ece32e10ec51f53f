#pragma once

#include "Support/Exception.h"

#include <SDL.h>

namespace Engine {

/// Keeps the graphics driver loaded for the whole run. Its unfreed memory would be reported as a leak once it is
/// unloaded.
inline void KeepGraphicsDriver()
{
    static const int failed = SDL_InitSubSystem(SDL_INIT_VIDEO) || SDL_GL_LoadLibrary(nullptr);
    if (failed)
        throw Support::InvalidOperationException(std::string("There is no display: ") + SDL_GetError());
}

/// Draws offscreen, and keeps the driver loaded.
inline void DrawOffscreen()
{
    setenv("SDL_VIDEODRIVER", "offscreen", true);
    KeepGraphicsDriver();
}

} // namespace Engine
