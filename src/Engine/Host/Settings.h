#pragma once

#include <filesystem>
#include <string>
#include <vector>

namespace Engine {

/// What a program tells the engine about itself, before it uses any other part of the world. As it stands, it suits
/// tests: the folders are new and go with the world.
struct Settings {
    /// The title of the window.
    std::string ProductName = "Game";
    /// The address of the game's page at the platform's store.
    std::string StorePage;

    /// What outlives a run.
    std::filesystem::path DataPath;
    /// The key of the secret store, which is kept apart from what it opens.
    std::filesystem::path KeyFolder;
    /// What the game ships with. Of two files with the same path, that of the later folder counts.
    std::vector<std::filesystem::path> ContentFolders;

    /// The certificates that vouch for servers, in one file; empty for the system's.
    std::filesystem::path AuthoritiesFile;

    /// The current user's folders for a program of that name, and the content that lies beside the program.
    static Settings ForProgram(const std::string& productName);
};

} // namespace Engine
