#pragma once

#include "Networking/Config/ClientConfigAndId.h"

#include <functional>

namespace Client {

using Networking::ClientConfigAndId;
using Networking::ConfigPartId;

/// Reads and writes a configuration part by part. A part that fails is logged and left out.
class ConfigSplitter {
public:
    /// Returns a holder with that part, or an empty one.
    using ConfigPartReader = std::function<ClientConfigAndId(ConfigPartId)>;
    using ConfigPartWriter = std::function<void(const ClientConfigAndId&, ConfigPartId)>;

    static ClientConfigAndId Read(const ConfigPartReader& reader);
    static void Write(const ClientConfigAndId& config, const ConfigPartWriter& writer);
    /// Puts the update's parts into the former configuration, which may be absent, and returns the result.
    static Support::Ref<ClientConfigAndId> Merge(
        const Support::Ref<ClientConfigAndId>& prevConfig, const Support::Ref<ClientConfigAndId>& update);
};

} // namespace Client
