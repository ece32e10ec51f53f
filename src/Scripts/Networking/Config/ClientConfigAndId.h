#pragma once

#include "Networking/Config/ClientConfig.h"
#include "Support/IndexedDictionary.h"

namespace Networking {

/// In lower case, because files and fields are named after them.
DEFINE_ENUM(ConfigPartId, languageOverrides, other);

/// The parts of a client configuration, each with its hash, so that only those that changed need to be sent. A holder
/// can have some of the parts, or their hashes alone. Holders share parts and never copy them.
class ClientConfigAndId {
public:
    using Parts = Support::IndexedDictionary<ConfigPartId, ClientConfigAndId>;

    Support::Ref<LanguageOverridesConfiguration> LanguageOverridesConfig;
    int LanguageOverridesConfigId = 0;
    /// Everything else.
    Support::Ref<ClientConfig> OtherConfig;
    int OtherConfigId = 0;

    /// The assembled configuration, set by Apply. Not sent.
    Support::Ref<ClientConfig> Config;
    /// Keeps the configuration out of the client's cache. Not sent.
    bool DoNotPersist = false;

    static const Support::List<ConfigPartId>& AllPartIds();

    /// All hashes in one; never 0.
    int ConfigId() const;
    bool IsComplete() const;

    // One part. An unknown id throws.

    bool HasPart(ConfigPartId part) const;
    int GetPartHash(ConfigPartId part) const;
    void SetPartHash(ConfigPartId part, int hash);
    /// Takes the other's part and its hash.
    void SetPart(ConfigPartId part, const ClientConfigAndId& other);

    /// Takes the parts that the other has.
    void Merge(const ClientConfigAndId& other);
    /// The hashes without the parts: what a client tells the server that it has.
    ClientConfigAndId GetIdsOnly() const;
    /// Computes the hashes of the parts that are here. They must not have been applied.
    void CalculateIds();
    /// Each part in a holder of its own.
    Parts Explode() const;
    /// The same for the parts whose hash differs from the other's.
    Parts Diff(const ClientConfigAndId& other) const;

    /// Assembles a complete configuration. This changes the part that holds the rules, so store and hash that part
    /// before.
    void Apply();

    std::string ToString() const;

    static Support::JsonInfo GetJsonInfo();
};

} // namespace Networking
