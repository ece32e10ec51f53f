#include "Networking/Config/ClientConfigAndId.h"

#include "Support/Json/JsonHandler.h"
#include "Support/Json/JsonInfo.h"
#include "Support/Text.h"

namespace Networking {

const JsonInfo& ClientConfigAndId::GetJsonInfo()
{
    using T = ClientConfigAndId;
    static const JsonInfo info = Describe<T>("ClientConfigAndId")
                                     .Member("languageOverridesConfig", &T::LanguageOverridesConfig, Optional)
                                     .Member("languageOverridesConfigId", &T::LanguageOverridesConfigId, Optional)
                                     .Member("otherConfig", &T::OtherConfig, Optional)
                                     .Member("otherConfigId", &T::OtherConfigId, Optional);
    return info;
}

int ClientConfigAndId::ConfigId() const
{
    const int id = LanguageOverridesConfigId ^ OtherConfigId;
    return id != 0 ? id : 1;
}

void ClientConfigAndId::CalculateIds()
{
    // Each is the hash of a holder with that part alone.
    ClientConfigAndId languageOverrides, other;
    languageOverrides.LanguageOverridesConfig = LanguageOverridesConfig;
    other.OtherConfig = OtherConfig;
    if (LanguageOverridesConfig)
        LanguageOverridesConfigId = int(JsonHandler::Hash(languageOverrides));
    if (OtherConfig)
        OtherConfigId = int(JsonHandler::Hash(other));
}

std::string ClientConfigAndId::ToString() const
{
    std::vector<std::string> ids;
    if (IsComplete())
        ids.push_back("ConfigId=" + std::to_string(ConfigId()));
    if (LanguageOverridesConfigId != 0)
        ids.push_back("languageOverridesConfigId=" + std::to_string(LanguageOverridesConfigId));
    if (OtherConfigId != 0)
        ids.push_back("otherConfigId=" + std::to_string(OtherConfigId));
    return Join(ids, ", ");
}

} // namespace Networking
