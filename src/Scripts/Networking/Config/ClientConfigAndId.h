#pragma once

#include "Networking/Config/ClientConfig.h"

namespace Networking {

/// The parts of a client configuration, each with its hash, so that only those that changed need to be sent. A holder
/// can have some of the parts, or their hashes alone.
class ClientConfigAndId {
public:
    Ref<LanguageOverridesConfiguration> LanguageOverridesConfig;
    int LanguageOverridesConfigId = 0;
    /// Everything else.
    Ref<ClientConfig> OtherConfig;
    int OtherConfigId = 0;

    /// Both hashes in one; never 0.
    int ConfigId() const;
    /// Computes the hashes of the parts that are here.
    void CalculateIds();
    bool IsComplete() const { return LanguageOverridesConfig && OtherConfig; }

    std::string ToString() const;

    static const JsonInfo& GetJsonInfo();
};

} // namespace Networking
