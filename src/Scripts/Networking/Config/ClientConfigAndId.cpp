/*
 * Splits a client configuration into parts, hashes and compares them, and joins them again. Access
 * to a single part goes through WithMembers, which maps its id to the members for the part and its
 * hash. The other methods loop over AllPartIds and build on that access.
 */
#include "Networking/Config/ClientConfigAndId.h"

#include "GameLogic/LogicConfiguration.h"
#include "Support/GLH.h"
#include "Support/Json/JsonHandler.h"
#include "Support/Text.h"

namespace Networking {

using namespace Support;

namespace {

/// Calls the function with the members that hold the part and its hash.
template <typename Function> auto WithMembers(ConfigPartId part, Function function)
{
    using T = ClientConfigAndId;
    // The parts have different types, so the function must be generic, yet return the same type
    // for both cases. A new part needs a case here, an entry in AllPartIds and its two members in
    // GetJsonInfo.
    switch (part) {
    case ConfigPartId::languageOverrides:
        return function(&T::LanguageOverridesConfig, &T::LanguageOverridesConfigId);
    case ConfigPartId::other:
        return function(&T::OtherConfig, &T::OtherConfigId);
    }
    throw GameLogicException("Unhandled partId " + ToText(part));
}

} // namespace

JsonInfo ClientConfigAndId::GetJsonInfo()
{
    using T = ClientConfigAndId;
    return Describe<T>("ClientConfigAndId")
        .Member("languageOverridesConfig", &T::LanguageOverridesConfig, Optional)
        .Member("languageOverridesConfigId", &T::LanguageOverridesConfigId, Optional)
        .Member("otherConfig", &T::OtherConfig, Optional)
        .Member("otherConfigId", &T::OtherConfigId, Optional);
}

const List<ConfigPartId>& ClientConfigAndId::AllPartIds()
{
    static const List<ConfigPartId> ids = {ConfigPartId::languageOverrides, ConfigPartId::other};
    return ids;
}

int ClientConfigAndId::ConfigId() const
{
    int id = 0;
    for (const ConfigPartId part : AllPartIds())
        id ^= GetPartHash(part);
    // Hashes 5 and 3 give 6. Equal hashes cancel out to 0, which becomes 1.
    return id != 0 ? id : 1;
}

bool ClientConfigAndId::IsComplete() const
{
    return GLH::All(AllPartIds(), [this](ConfigPartId part) { return HasPart(part); });
}

bool ClientConfigAndId::HasPart(ConfigPartId part) const
{
    return WithMembers(part, [this](auto object, auto) { return bool(this->*object); });
}

int ClientConfigAndId::GetPartHash(ConfigPartId part) const
{
    return WithMembers(part, [this](auto, auto hash) { return this->*hash; });
}

void ClientConfigAndId::SetPartHash(ConfigPartId part, int hash)
{
    WithMembers(part, [&](auto, auto member) { this->*member = hash; });
}

void ClientConfigAndId::SetPart(ConfigPartId part, const ClientConfigAndId& other)
{
    WithMembers(part, [&](auto object, auto hash) {
        // This would also take over an empty part, which is why Merge asks HasPart first.
        this->*object = other.*object;
        this->*hash = other.*hash;
    });
}

void ClientConfigAndId::Merge(const ClientConfigAndId& other)
{
    for (const ConfigPartId part : AllPartIds()) {
        if (other.HasPart(part))
            SetPart(part, other);
    }
}

ClientConfigAndId ClientConfigAndId::GetIdsOnly() const
{
    ClientConfigAndId ids;
    for (const ConfigPartId part : AllPartIds())
        ids.SetPartHash(part, GetPartHash(part));
    return ids;
}

void ClientConfigAndId::CalculateIds()
{
    // A part's hash is that of a configuration that has only this part, and no hashes.
    for (auto [part, holder] : Explode()) {
        // Explode copied the old hash into the holder. Left there, it would make the new hash
        // depend on the previous one.
        holder.SetPartHash(part, 0);
        SetPartHash(part, int(JsonHandler::Hash(holder)));
    }
}

ClientConfigAndId::Parts ClientConfigAndId::Explode() const
{
    Parts parts;
    for (const ConfigPartId part : AllPartIds()) {
        // Missing parts are skipped, so Diff can't return one that isn't here, even if the hashes
        // differ.
        if (HasPart(part))
            parts.Add(part, {}).SetPart(part, *this);
    }
    return parts;
}

ClientConfigAndId::Parts ClientConfigAndId::Diff(const ClientConfigAndId& other) const
{
    // Hashes 7 and 9 here against 7 and 0 there leave only the second part. A hash that the other
    // doesn't have counts as 0.
    return GLH::Where(
        Explode(), [&](const auto& part) { return part.Value.GetPartHash(part.Key) != other.GetPartHash(part.Key); });
}

void ClientConfigAndId::Apply()
{
    // Config and OtherConfig are now the same object, so the next two lines change the stored part
    // as well.
    Config = OtherConfig;
    Config->LanguageOverrides = LanguageOverridesConfig;
    Config->Logic->Init();
}

std::string ClientConfigAndId::ToString() const
{
    std::vector<std::string> ids;
    if (IsComplete())
        ids.push_back("ConfigId=" + std::to_string(ConfigId()));
    for (const ConfigPartId part : AllPartIds()) {
        // A hash of 0 counts as absent. A complete holder with hashes 5 and 3 gives "ConfigId=6,
        // languageOverridesConfigId=5, otherConfigId=3".
        if (const int hash = GetPartHash(part))
            ids.push_back(ToText(part) + "ConfigId=" + std::to_string(hash));
    }
    return Join(ids, ", ");
}

} // namespace Networking
