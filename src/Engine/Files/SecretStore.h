#pragma once

#include "DataFolder.h"

namespace Engine {

/// Stores one secret, the token of the player's account. It is encrypted with a key in another folder, so that a copy
/// of the data folder (a backup, a bug report) doesn't reveal it. It is never logged.
class SecretStore {
public:
    SecretStore(const DataFolder& folder, std::filesystem::path keyFolder)
        : _folder(folder), _keyFolder(std::move(keyFolder))
    {
    }
    explicit SecretStore(World& world);

    /// None when there is no secret or no key for it, as on a new device with an old one's backup. Throws when either
    /// is damaged.
    std::optional<std::string> Read() const;
    /// A damaged secret is set aside, not overwritten, since it may be recoverable.
    void Write(std::string_view secret) const;
    void Delete() const;

private:
    const DataFolder& _folder;
    DataFolder _keyFolder;
};

} // namespace Engine
