#pragma once

#include "GameLogic/Battle/HitData.h"

namespace GameLogic {

class LogicConfiguration;

/// What the danger areas of a battlefield do in a level.
class DangerAreaConfiguration {
public:
    DangerAreaConfigId Id;
    /// Of one hit; it grows with the health of the battle's monsters.
    int Damage = 0;
    int DamageIntervalTicks = 0;
    StatusEffectConfigId StatusEffectId;

    HitData GetDamageData(const LogicConfiguration& logicConfiguration, Fix monsterHealthMultiplier) const;

    static JsonInfo GetJsonInfo();
};

} // namespace GameLogic
