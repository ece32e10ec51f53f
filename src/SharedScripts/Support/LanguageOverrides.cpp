#include "Support/LanguageOverrides.h"

#include "Support/Json/JsonInfo.h"

namespace Support {

const JsonInfo& LanguageOverrideEntry::GetJsonInfo()
{
    static const JsonInfo info = Describe<LanguageOverrideEntry>("LanguageOverrideEntry")
                                     .Member("key", &LanguageOverrideEntry::Key)
                                     .Member("text", &LanguageOverrideEntry::Text);
    return info;
}

const JsonInfo& LanguageOverrideConfiguration::GetJsonInfo()
{
    static const JsonInfo info = Describe<LanguageOverrideConfiguration>("LanguageOverrideConfiguration")
                                     .Member("overrideEntries", &LanguageOverrideConfiguration::OverrideEntries);
    return info;
}

} // namespace Support
