#pragma once

#include <filesystem>
#include <string>
#include <vector>

namespace Engine {

/// A program's settings, set before any other part of the world is used. The defaults suit tests: their folders are new
/// and deleted with the world.
struct Settings {
    /// The title of the window.
    std::string ProductName = "Game";
    /// The address of the game's page at the platform's store.
    std::string StorePage;

    /// For data that outlives a run.
    std::filesystem::path DataPath;
    /// For the secret store's key, which is kept apart from the data that it decrypts.
    std::filesystem::path KeyFolder;
    /// The files that ship with the game. When folders have a file with the same path, the last folder's counts.
    std::vector<std::filesystem::path> ContentFolders;

    /// A file with the trusted certificate authorities; empty for the system's.
    std::filesystem::path AuthoritiesFile;

    /// Settings with the current user's folders for a program of that name, and the content beside the program.
    static Settings ForProgram(const std::string& productName);
};

} // namespace Engine
