#pragma once

#include "DataFolder.h"

namespace Engine {

/// Keeps one secret, the token that the player's account is opened with. It is encrypted with a key that lies in a
/// folder of its own, so a copy of the data folder (a backup, a bug report) doesn't give it away. It never gets into a
/// message.
class SecretStore {
public:
    SecretStore(const DataFolder& folder, std::filesystem::path keyFolder)
        : _folder(folder), _keyFolder(std::move(keyFolder))
    {
    }
    explicit SecretStore(World& world);

    /// None when there is none, or no key to it, as on a new device with the backup of an old one. Throws when either
    /// is damaged.
    std::optional<std::string> Read() const;
    /// What was damaged is kept aside, for somebody may still make sense of it.
    void Write(std::string_view secret) const;
    void Delete() const;

private:
    const DataFolder& _folder;
    DataFolder _keyFolder;
};

} // namespace Engine
