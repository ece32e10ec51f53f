/*
 * Describes a weapon that does no damage but moves its target back after a delay. The definition
 * fixes the delay at construction and leaves the distance to RefreshValues.
 */
#pragma once

#include "GameLogic/Monsters/MonsterCategory.h"
#include "GameLogic/Weapons/WeaponDefinition.h"

namespace GameLogic {

/// Moves a monster back on its path.
class TeleportWeaponConfiguration final : public WeaponConfigurationOf<WeaponType::Teleport> {
public:
    int TimeToTeleportTicks = 0;
    FixMergeRankStat TeleportDistance;
    // With an empty list, CanSpawn refuses every monster.
    List<MonsterCategory> AllowedCategories;

    static JsonInfo GetJsonInfo();
};

class TeleportWeaponDefinition final : public WeaponDefinition {
public:
    const TeleportWeaponConfiguration& Config;
    // Includes the level increase, unlike the field of the same name in Config.
    const int TimeToTeleportTicks;
    Fix TeleportDistance;

    TeleportWeaponDefinition(const TeleportWeaponConfiguration& config, const WeaponOwner& owner);

    // A teleport only moves its target, so it has no damage to report.
    int BaseDamage() const override { return 0; }
    bool CanSpawn(FixVector2 towerPosition, const MonsterEntity& target, int delayTicks) const override;

    std::unique_ptr<WeaponEntity> CreateWeapon(const WeaponSpawn& spawn) override;

private:
    void RefreshValues() override;
};

} // namespace GameLogic
