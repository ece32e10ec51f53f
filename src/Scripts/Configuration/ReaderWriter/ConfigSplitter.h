#pragma once

#include "Networking/Config/ClientConfigAndId.h"

#include <functional>

namespace Client {

using Networking::ClientConfigAndId;
using Networking::ConfigPartId;

/// Reads and writes a configuration part by part. A part that fails is logged and left out.
class ConfigSplitter {
public:
    /// Gives a holder with that part, or one without it.
    using ConfigPartReader = std::function<ClientConfigAndId(ConfigPartId)>;
    using ConfigPartWriter = std::function<void(const ClientConfigAndId&, ConfigPartId)>;

    static ClientConfigAndId Read(const ConfigPartReader& reader);
    static void Write(const ClientConfigAndId& config, const ConfigPartWriter& writer);
};

} // namespace Client
