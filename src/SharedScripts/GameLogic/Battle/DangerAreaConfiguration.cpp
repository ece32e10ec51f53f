/*
 * Builds the hit that a danger area deals and describes the area's JSON form.
 */
#include "GameLogic/Battle/DangerAreaConfiguration.h"

#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/StatusEffects/StatusEffectConfiguration.h"
#include "Support/GLH.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

// Damage 10 with a multiplier of 1.5 gives a base amount of 15. Push, critical hit and source
// weapon keep their defaults, so the hit neither pushes nor turns critical.
HitData DangerAreaConfiguration::GetDamageData(
    const LogicConfiguration& logicConfiguration, Fix monsterHealthMultiplier) const
{
    HitData hit {
        .BaseAmount = Fix::RoundToInt(Damage * monsterHealthMultiplier), .HitIntervalTicks = DamageIntervalTicks};
    // The hit only points to the effect, so the configuration must outlive it.
    if (StatusEffectId)
        hit.StatusEffect = GLH::Resolve(StatusEffectId, logicConfiguration.Battle->StatusEffects).Get();
    return hit;
}

JsonInfo DangerAreaConfiguration::GetJsonInfo()
{
    using Area = DangerAreaConfiguration;
    return Describe<Area>("DangerAreaConfiguration")
        .Member("id", &Area::Id)
        .Member("damage", &Area::Damage)
        .Member("damageIntervalTicks", &Area::DamageIntervalTicks)
        .Member("statusEffectId", &Area::StatusEffectId, Optional);
}

} // namespace GameLogic
