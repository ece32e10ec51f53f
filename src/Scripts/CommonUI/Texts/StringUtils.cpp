/*
 * Cuts ids apart at a known prefix or at an element's name at the end.
 */
#include "CommonUI/Texts/StringUtils.h"

#include "GameLogic/Enums.h"
#include "Support/Text.h"

namespace Client {

std::string StringUtils::TryParseSuffixAfterPrefix(const std::string& name, const std::string& prefix)
{
    // Only the comparison ignores case; the rest keeps its own: "Tower_Big" with "tower_" gives
    // "Big".
    return Support::ToLowerAscii(name).starts_with(prefix) ? name.substr(prefix.size()) : "";
}

std::string StringUtils::TryParseIdWithoutElement(const std::string& id)
{
    for (const auto& element : EnumInfoOf(GameLogic::DamageType()).Members()) {
        const std::string ending = "_" + Support::ToLowerAscii(element.Name);
        // The underscore is required, so "fire" alone stays whole.
        if (id.ends_with(ending))
            return id.substr(0, id.size() - ending.size());
    }
    return id;
}

} // namespace Client
