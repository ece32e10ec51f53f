/*
 * Binds the override types to their JSON names: a configuration holds its list under
 * "overrideEntries", and each entry in it has a "key" and a "text".
 */
#include "Support/LanguageOverrides.h"

#include "Support/Json/JsonInfo.h"

namespace Support {

JsonInfo LanguageOverrideEntry::GetJsonInfo()
{
    return Describe<LanguageOverrideEntry>("LanguageOverrideEntry")
        .Member("key", &LanguageOverrideEntry::Key)
        .Member("text", &LanguageOverrideEntry::Text);
}

JsonInfo LanguageOverrideConfiguration::GetJsonInfo()
{
    return Describe<LanguageOverrideConfiguration>("LanguageOverrideConfiguration")
        .Member("overrideEntries", &LanguageOverrideConfiguration::OverrideEntries);
}

} // namespace Support
