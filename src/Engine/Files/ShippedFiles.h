#pragma once

#include "Engine/Core/FileBytes.h"

#include <filesystem>
#include <functional>
#include <map>
#include <optional>
#include <string>

namespace Engine {

class World;

/// The files that ship with the game, by path: "DefaultConfiguration/combinedConfig". Paths are looked up in an index
/// and never joined to a folder, so none leads out of the content.
class ShippedFiles {
public:
    /// When folders have a file with the same path, the last folder's counts.
    explicit ShippedFiles(const std::vector<std::filesystem::path>& folders);
    /// Uses the folders of the settings.
    explicit ShippedFiles(World& world);

    bool Has(std::string_view path) const { return _files.contains(path); }
    /// None when there is no such file.
    std::optional<FileBytes> Open(std::string_view path) const;

private:
    std::map<std::string, std::filesystem::path, std::less<>> _files;
};

} // namespace Engine
