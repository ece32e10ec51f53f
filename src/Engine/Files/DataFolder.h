#pragma once

#include "Support/Exception.h"

#include <filesystem>
#include <optional>

namespace Engine {

class World;

using Support::Exception;

/// The message names the file relative to the data folder, and the reason. Reports carry it off the machine, and a full
/// path would reveal the user's name.
DEFINE_EXCEPTION(FileException, Exception);
/// No space is left on the device or in the user's quota. The player can do something about it.
DEFINE_EXCEPTION(DiskFullException, FileException);

/// The program's own folder for data that outlives a run. Only its user can read it. Names are plain paths inside the
/// folder; other names and all refusals of the system throw.
class DataFolder {
public:
    /// Creates the folder when it is missing. A failure is logged, and later writes fail. An empty path stands for a
    /// new folder that is deleted with this object, for tests.
    explicit DataFolder(std::filesystem::path folder);
    /// The one that the settings name.
    explicit DataFolder(World& world);
    ~DataFolder();
    DataFolder(const DataFolder&) = delete;
    DataFolder& operator=(const DataFolder&) = delete;

    const std::filesystem::path& Path() const { return _folder; }

    bool Has(std::string_view name) const;
    /// None when there is no such file.
    std::optional<std::string> Read(std::string_view name) const;
    /// Replaces the whole file and creates missing folders. After a crash or a failure the file holds either all of the
    /// old bytes or all of the new ones.
    void Write(std::string_view name, std::string_view bytes) const { Write(name, bytes, true); }
    /// For data that can be fetched again: doesn't wait for the disk, so a power cut may leave a damaged file.
    void WriteCache(std::string_view name, std::string_view bytes) const { Write(name, bytes, false); }
    /// Does nothing when there is no such file.
    void Delete(std::string_view name) const;

    void MakeFolder(std::string_view name) const;
    /// Deletes the folder with everything in it.
    void DeleteFolder(std::string_view name) const;

private:
    void Write(std::string_view name, std::string_view bytes, bool waitsForDisk) const;
    std::filesystem::path PathOf(std::string_view name) const;

    std::filesystem::path _folder;
    bool _isTemporary;
};

} // namespace Engine
