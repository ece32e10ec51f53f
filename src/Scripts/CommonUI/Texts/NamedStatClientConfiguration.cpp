/*
 * Sorts a stat's value into a size category by comparing it with lower limits kept in a data
 * asset. GetCategoryForValue finds the stat's own table and takes the highest category whose limit
 * the value reaches.
 */
#include "CommonUI/Texts/NamedStatClientConfiguration.h"

#include "Engine/Core/Resources.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"

namespace Client {

using namespace GameLogic;

DESCRIBE_CLASS(NamedStatClientConfiguration)
{
    describe.Field("lowerLimits", &NamedStatClientConfiguration::_lowerLimits);
}

StatValueCategory NamedStatClientConfiguration::GetCategoryForValue(StatType stat, float value)
{
    constexpr const char* Path = "Configuration/NamedValueCardStatsConfiguration";
    const auto* const configuration
        = Engine::World::Current().Resources().LoadForGood<NamedStatClientConfiguration>(Path);
    const auto* const limits = configuration ? configuration->_lowerLimits.TryGetValue(stat) : nullptr;
    // A configuration that did not load is treated like a stat without limits.
    if (!limits)
        return StatValueCategory::None;
    StatValueCategory highest = StatValueCategory::VerySmall;
    // Every limit is checked, so the order of the table does not matter, but std::max needs the
    // enum to ascend. With Small from 10 and Medium from 20, 25 gives Medium and 5 stays
    // VerySmall.
    for (const auto& [category, lowerLimit] : *limits) {
        if (value >= lowerLimit)
            highest = std::max(highest, category);
    }
    return highest;
}

} // namespace Client
