#include "GameLogic/Battle/DangerAreaConfiguration.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

const JsonInfo& DangerAreaConfiguration::GetJsonInfo()
{
    using Area = DangerAreaConfiguration;
    static const JsonInfo info = Describe<Area>("DangerAreaConfiguration")
                                     .Member("id", &Area::Id)
                                     .Member("damage", &Area::Damage)
                                     .Member("damageIntervalTicks", &Area::DamageIntervalTicks)
                                     .Member("statusEffectId", &Area::StatusEffectId, Optional);
    return info;
}

} // namespace GameLogic
