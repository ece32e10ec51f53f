#include "ShippedFiles.h"

#include "Engine/Core/World.h"
#include "Engine/Host/Settings.h"

#include <fstream>

namespace Engine {

namespace fs = std::filesystem;

ShippedFiles::ShippedFiles(const std::vector<fs::path>& folders)
{
    for (const fs::path& folder : folders) {
        for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folder)) {
            if (entry.is_regular_file())
                _files.insert_or_assign(entry.path().lexically_relative(folder).generic_string(), entry.path());
        }
    }
}

ShippedFiles::ShippedFiles(World& world) : ShippedFiles(world.Part<Settings>().ContentFolders) { }

std::optional<std::string> ShippedFiles::Read(std::string_view path) const
{
    const auto found = _files.find(path);
    if (found == _files.end())
        return std::nullopt;
    std::ifstream file(found->second, std::ios::binary | std::ios::ate);
    if (!file)
        return std::nullopt;
    std::string bytes(size_t(file.tellg()), '\0');
    file.seekg(0);
    file.read(bytes.data(), std::streamsize(bytes.size()));
    bytes.resize(size_t(file.gcount()));
    return bytes;
}

} // namespace Engine
