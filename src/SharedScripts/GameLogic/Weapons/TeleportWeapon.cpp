/*
 * Decides which monsters a teleport may be used on and computes its delay and distance. CanSpawn
 * looks ahead to the moment of the teleport, so it relies on the same delay that the entity's
 * ticker counts.
 */
#include "GameLogic/Weapons/TeleportWeapon.h"

#include "GameLogic/Battle/Simulation/MonsterEntity.h"
#include "GameLogic/Weapons/WeaponHelper.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

TeleportWeaponDefinition::TeleportWeaponDefinition(const TeleportWeaponConfiguration& config, const WeaponOwner& owner)
    : WeaponDefinition(config, owner),
      Config(config),
      TimeToTeleportTicks(config.TimeToTeleportTicks + GetIntStatLevelIncrease(StatType::TimeToTeleport))
{
}

void TeleportWeaponDefinition::RefreshValues()
{
    // The only value to refresh, as a teleport has neither a hit nor a collider of its own.
    TeleportDistance = GetFixMergeRankStatValue(Config.TeleportDistance, StatType::TeleportDistance);
}

bool TeleportWeaponDefinition::CanSpawn(FixVector2 towerPosition, const MonsterEntity& target, int delayTicks) const
{
    // The entity sets the marking in Init and takes it off in Dispose, so a monster that is
    // already being teleported is not chosen again.
    if (!Config.AllowedCategories.Contains(target.BaseDefinition->Category)
        || target.HasMarking(HittableMarking::Teleporting))
        return false;
    // Unlike for flying weapons, the whole monster must be in range.
    const FixVector2 position = target.EstimatedFuturePosition(delayTicks + TimeToTeleportTicks + 1);
    // Judges the place where the monster should be when it is teleported: a delay of 10 and a
    // teleport time of 30 look 41 ticks ahead.
    return !WeaponHelper::MaxTravelDistanceExceeded(towerPosition, position, ParentRange());
}

JsonInfo TeleportWeaponConfiguration::GetJsonInfo()
{
    using Weapon = TeleportWeaponConfiguration;
    return Describe<Weapon, WeaponConfiguration>("TeleportWeaponConfiguration")
        .Member("timeToTeleportTicks", &Weapon::TimeToTeleportTicks)
        .Member("teleportDistance", &Weapon::TeleportDistance)
        .Member("allowedCategories", &Weapon::AllowedCategories);
}

} // namespace GameLogic
