/*
 * Ranks and classifies monster categories and describes how their settings are read from JSON.
 */
#include "GameLogic/Monsters/MonsterCategory.h"

#include "Support/GLH.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

bool IsSpecial(MonsterCategory category)
{
    switch (category) {
    case MonsterCategory::Elite:
    case MonsterCategory::Boss:
    case MonsterCategory::Champion:
        return true;
    case MonsterCategory::Regular:
    case MonsterCategory::Minor:
        return false;
    }
    // The switch has no default, so compilers can warn about a category that isn't handled. Only a
    // value outside the listed ones gets here.
    throw GameLogicException("Unhandled category " + ToText(category));
}

int GetMonsterCategoryPriority(MonsterCategory category)
{
    using enum MonsterCategory;
    // The ranks don't follow the order of declaration: Boss is declared before Champion but ranks
    // above it, and Minor is declared last but ranks lowest. A new category needs an entry here
    // too.
    static const IndexedDictionary<MonsterCategory, int> priorities
        = {{Minor, 0}, {Regular, 1}, {Elite, 2}, {Champion, 3}, {Boss, 4}};
    return GLH::Resolve(category, priorities);
}

JsonInfo MonsterCategoryConfiguration::GetJsonInfo()
{
    using Category = MonsterCategoryConfiguration;
    return Describe<Category>("MonsterCategoryConfiguration")
        .Member("category", &Category::Category)
        .Member("size", &Category::Size)
        .Member("collisionDrag", &Category::CollisionDrag, Optional)
        .Member("mass", &Category::Mass)
        .Member("castleDamage", &Category::CastleDamage)
        .Member("energyShares", &Category::EnergyShares)
        .Member("pushbackMultiplier", &Category::PushbackMultiplier)
        .Member("stunLockPreventionDurationTicks", &Category::StunLockPreventionDurationTicks)
        .Member("healthEnergyFractions", &Category::HealthEnergyFractions, Optional);
}

} // namespace GameLogic
