#include "Settings.h"

#include <SDL.h>
#include <cstdlib>
#include <memory>

namespace Engine {

namespace fs = std::filesystem;

namespace {

/// The user's folder for files of that kind, by the XDG rules.
fs::path UserFolder(const char* variable, const char* belowHome)
{
    const char* folder = std::getenv(variable);
    if (folder && fs::path(folder).is_absolute())
        return folder;
    const char* home = std::getenv("HOME");
    return fs::path(home ? home : "/") / belowHome;
}

} // namespace

Settings Settings::ForProgram(const std::string& productName)
{
    const std::unique_ptr<char, void (*)(void*)> programFolder(SDL_GetBasePath(), SDL_free);
    return {
        .ProductName = productName,
        .StorePage = "appstream://" + productName,
        .DataPath = UserFolder("XDG_DATA_HOME", ".local/share") / productName,
        .KeyFolder = UserFolder("XDG_CONFIG_HOME", ".config") / productName,
        .ContentFolders = {fs::path(programFolder ? programFolder.get() : ".") / "content"},
    };
}

} // namespace Engine
