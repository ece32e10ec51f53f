#pragma once

#include "Configuration/ReaderWriter/ConfigSplitter.h"

#include <filesystem>

namespace Client {

/// Stores a configuration as readable text: a folder with a JSON file for each part.
class ConfigReaderWriter {
public:
    /// All parts, or only those that are named. Their hashes are computed anew.
    static ClientConfigAndId ReadConfigAndId(
        const std::filesystem::path& folder, const Support::List<ConfigPartId>& includedParts = {});
    /// Ready for use.
    static Support::Ref<Networking::ClientConfig> ReadConfig(const std::filesystem::path& folder);
    static void WriteConfig(
        const Support::Ref<Networking::ClientConfig>& clientConfig, const std::filesystem::path& folder);
};

} // namespace Client
