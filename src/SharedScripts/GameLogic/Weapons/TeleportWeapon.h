#pragma once

#include "GameLogic/Monsters/MonsterCategory.h"
#include "GameLogic/Weapons/WeaponConfiguration.h"

namespace GameLogic {

/// Takes a monster back along its path.
class TeleportWeaponConfiguration final : public WeaponConfigurationOf<WeaponType::Teleport> {
public:
    int TimeToTeleportTicks = 0;
    FixMergeRankStat TeleportDistance;
    List<MonsterCategory> AllowedCategories;

    static const JsonInfo& GetJsonInfo();
};

} // namespace GameLogic
