#pragma once

#include "Support/Exception.h"

#include <filesystem>
#include <optional>

namespace Engine {

class World;

using Support::Exception;

/// The text names the file, from the data folder on, and the reason. It may leave the machine, whose other folders say
/// who uses it.
DEFINE_EXCEPTION(FileException, Exception);
/// No space is left on the device, or none for this user. The player can do something about it.
DEFINE_EXCEPTION(DiskFullException, FileException);

/// The program's own folder for what outlives a run. Nobody but its user can read what lies in it. Names are plain
/// paths inside of the folder; other names, and everything that the system refuses, throw.
class DataFolder {
public:
    /// Makes the folder if need be. Where that fails, it is logged, and so does what is written. An empty path stands
    /// for a new folder that goes with this object, as tests need it.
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
    /// Replaces the file as a whole, and makes the folders that it lies in. Whatever happens on the way, the name
    /// stands for all of the old bytes or all of the new ones.
    void Write(std::string_view name, std::string_view bytes) const { Write(name, bytes, true); }
    /// The same for what can be had again. It doesn't wait for the disk, so a power cut may leave a damaged file.
    void WriteCache(std::string_view name, std::string_view bytes) const { Write(name, bytes, false); }
    /// A file that isn't there is no failure.
    void Delete(std::string_view name) const;

    void MakeFolder(std::string_view name) const;
    /// With all that lies in it.
    void DeleteFolder(std::string_view name) const;

private:
    void Write(std::string_view name, std::string_view bytes, bool waitsForDisk) const;
    std::filesystem::path PathOf(std::string_view name) const;

    std::filesystem::path _folder;
    bool _isTemporary;
};

} // namespace Engine
