/*
 * Indexes the content folders once at construction and then opens files through that index, so
 * files added later aren't found. Open returns a view of the mapped file that unmaps itself.
 */
#include "ShippedFiles.h"

#include "Engine/Core/World.h"
#include "Engine/Host/Settings.h"

#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

namespace Engine {

namespace fs = std::filesystem;

ShippedFiles::ShippedFiles(const std::vector<fs::path>& folders)
{
    for (const fs::path& folder : folders) {
        for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folder)) {
            // The key is the path below its folder, with forward slashes: "a/b.png" for
            // "content/a/b.png" in "content".
            if (entry.is_regular_file())
                _files.insert_or_assign(entry.path().lexically_relative(folder).generic_string(), entry.path());
        }
    }
}

ShippedFiles::ShippedFiles(World& world) : ShippedFiles(world.Part<Settings>().ContentFolders) { }

std::optional<FileBytes> ShippedFiles::Open(std::string_view path) const
{
    const auto found = _files.find(path);
    if (found == _files.end())
        return std::nullopt;
    const int file = open(found->second.c_str(), O_RDONLY | O_CLOEXEC);
    struct stat facts { };
    if (file < 0 || fstat(file, &facts) != 0)
        return std::nullopt;
    // Mapped into memory instead of copied: most files are large pictures.
    const auto size = size_t(facts.st_size);
    // mmap refuses a length of zero, so an empty file gets a null pointer and no mapping.
    void* const bytes = size > 0 ? mmap(nullptr, size, PROT_READ, MAP_PRIVATE | MAP_POPULATE, file, 0) : nullptr;
    // The mapping stays valid without the descriptor.
    close(file);
    if (bytes == MAP_FAILED)
        return std::nullopt;
    // The deleter keeps the size, which munmap needs, and skips empty files.
    return FileBytes({bytes, [size](void* mapped) { size > 0 ? munmap(mapped, size) : 0; }}, bytes, size);
}

} // namespace Engine
