/*
 * Decides whether a target lies in the sector that a weapon with a fixed direction covers, and
 * describes the configuration of that weapon for JSON.
 */
#include "GameLogic/Weapons/DirectionalArrowLikeWeapon.h"

#include "GameLogic/Battle/Simulation/MonsterEntity.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

bool DirectionalArrowLikeWeaponDefinition::CanSpawn(FixVector2 towerPosition, const MonsterEntity& target, int) const
{
    // The angle is that of the opposite direction, hence the swapped cases.
    Fix angle = FixVector2::Angle(target.Position - towerPosition, FixVector2::Right);
    // Negative angles are moved up by a full turn, to match the centres below, none of which is
    // negative.
    if (angle < Fix::Zero)
        angle += Fix::Pi2;
    // An angle of 90 degrees leaves 45 on each side, so Right accepts 135 to 225 degrees.
    const Fix half = Fix::DegToRad(Config.AngleDegrees / Fix::Two);
    const auto isAround = [&](Fix centre) { return centre - half <= angle && angle <= centre + half; };
    switch (Config.Direction) {
    case Direction::Up:
        return isAround(Fix::Pi + Fix::PiHalf);
    case Direction::Down:
        return isAround(Fix::PiHalf);
    case Direction::Right:
        return isAround(Fix::Pi);
    case Direction::Left:
        // This sector crosses the zero angle and needs both ends of the range. With 90 degrees it
        // accepts 0 to 45 and 315 to 360.
        return isAround(Fix::Zero) || isAround(Fix::Pi2);
    }
    throw GameLogicException("Unsupported direction " + ToText(Config.Direction));
}

JsonInfo DirectionalArrowLikeWeaponConfiguration::GetJsonInfo()
{
    using Weapon = DirectionalArrowLikeWeaponConfiguration;
    // If angleDegrees is 0, only a target exactly in line is accepted.
    return Describe<Weapon, WeaponConfiguration>("DirectionalArrowLikeWeaponConfiguration")
        .Member("direction", &Weapon::Direction)
        .Member("ticksToMaxRange", &Weapon::TicksToMaxRange)
        .Member("angleDegrees", &Weapon::AngleDegrees, Optional)
        .Member("damage", &Weapon::Damage)
        .Member("criticalHitChance", &Weapon::CriticalHitChance)
        .Member("criticalHitDamage", &Weapon::CriticalHitDamage)
        .Member("statusEffectId", &Weapon::StatusEffectId, Optional)
        .Member("pushSpeed", &Weapon::PushSpeed, Optional);
}

} // namespace GameLogic
