/*
 * Names the id types by which the rules refer to configured things and to single instances, and
 * makes the names of Support available throughout GameLogic.
 */
#pragma once

#include "Support/ConfigId.h"
#include "Support/Enum.h"

namespace Support {
// Must be declared in Support: the using directive below makes it visible here, while a
// declaration inside GameLogic would introduce a different class.
class JsonInfo;
}

namespace GameLogic {

// Ids, containers, Fix and the like have the same names in the rules as in Support.
using namespace Support;

DEFINE_ID(MonsterConfigId, ConfigId);
DEFINE_ID(TowerConfigId, ConfigId);
DEFINE_ID(SpellConfigId, ConfigId);
DEFINE_ID(EmblemConfigId, ConfigId);
DEFINE_ID(AvatarConfigId, ConfigId);
DEFINE_ID(LevelStatIncreaseConfigId, ConfigId);
DEFINE_ID(RewardPoolConfigId, ConfigId);
DEFINE_ID(MonsterPropertyConfigId, ConfigId);
DEFINE_ID(StatusEffectConfigId, ConfigId);
DEFINE_ID(TargetingConfigId, ConfigId);
DEFINE_ID(WeaponConfigId, ConfigId);
DEFINE_ID(TowerPropertyConfigId, ConfigId);
DEFINE_ID(ProductDefinitionId, ConfigId);
DEFINE_ID(PvpTierConfigId, ConfigId);
DEFINE_ID(BattlefieldConfigId, ConfigId);
DEFINE_ID(DangerAreaConfigId, ConfigId);
DEFINE_ID(LevelConfigId, ConfigId);
DEFINE_ID(QuestConfigId, ConfigId);
DEFINE_ID(QuestSlotConfigId, ConfigId);
DEFINE_ID(HordeConfigId, ConfigId);

// Based on InstanceId, unlike the ids above.
DEFINE_ID(CardInstanceId, InstanceId);
DEFINE_ID(HordeInstanceId, InstanceId);

} // namespace GameLogic
