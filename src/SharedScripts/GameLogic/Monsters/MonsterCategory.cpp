#include "GameLogic/Monsters/MonsterCategory.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

const JsonInfo& MonsterCategoryConfiguration::GetJsonInfo()
{
    using Category = MonsterCategoryConfiguration;
    static const JsonInfo info
        = Describe<Category>("MonsterCategoryConfiguration")
              .Member("category", &Category::Category)
              .Member("size", &Category::Size)
              .Member("collisionDrag", &Category::CollisionDrag, Optional)
              .Member("mass", &Category::Mass)
              .Member("castleDamage", &Category::CastleDamage)
              .Member("energyShares", &Category::EnergyShares)
              .Member("pushbackMultiplier", &Category::PushbackMultiplier)
              .Member("stunLockPreventionDurationTicks", &Category::StunLockPreventionDurationTicks)
              .Member("healthEnergyFractions", &Category::HealthEnergyFractions, Optional);
    return info;
}

} // namespace GameLogic
