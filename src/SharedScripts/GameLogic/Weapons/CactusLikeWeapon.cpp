/*
 * Computes the hits of a weapon that grows beside a path and shares out the places where the
 * weapons of one tower stand. The places come from the waypoints in range and are collected when
 * CanSpawnSibling is first called, which therefore has to come before GetPosition. GetPosition
 * takes a waypoint from the list, picks a free lane at random and records both under the Suid of
 * the weapon. OnDespawn uses that record to give them back.
 */
#include "GameLogic/Weapons/CactusLikeWeapon.h"

#include "GameLogic/Battle/BattlefieldConfiguration.h"
#include "GameLogic/Towers/WeaponSpawningTowerDefinition.h"
#include "Support/IRandom.h"
#include "Support/Json/JsonInfo.h"

#include <algorithm>

namespace GameLogic {

namespace {

/// Cactuses grow on the lanes from -3 to 3.
constexpr int MaxOffsetPivot = 3;
// Lanes -3 to 3 make 2 * 3 + 1 = 7 places at each waypoint.
constexpr int SpawnPointsPerWaypoint = 2 * MaxOffsetPivot + 1;

} // namespace

void CactusLikeWeaponDefinition::RefreshValues()
{
    HittingWeaponDefinition::RefreshValues();
    MinDamageData = MakeHit(Config.MinDamage, Config.MinCriticalHitChance, Config.MinCriticalHitDamage);
}

CircleColliderConfiguration CactusLikeWeaponDefinition::GetDamageCollider(Fix lifetimePhase) const
{
    // With ranges of 1 and 3, a phase of 0.5 gives a radius of 2.
    return CircleColliderConfiguration(true, Fix::Lerp(Config.MinDamageRange, Config.MaxDamageRange, lifetimePhase));
}

bool CactusLikeWeaponDefinition::CanSpawnSibling(
    FixVector2 towerPosition, const BattlefieldConfiguration& battlefieldConfig)
{
    // Only the first call searches. Later calls ignore both arguments and use the places already
    // known.
    if (!_availableSpawnPoints)
        CollectSpawnPoints(towerPosition, battlefieldConfig);
    return !_availableSpawnPoints->IsEmpty();
}

void CactusLikeWeaponDefinition::CollectSpawnPoints(
    FixVector2 towerPosition, const BattlefieldConfiguration& battlefieldConfig)
{
    // Taken for the highest rank, because the places are not collected again when the rank rises.
    const int maxAmount = ParentTower->WeaponAmountAtMaxRank();
    const Fix rangeSquared = Fix::Square(ParentRange());
    for (const List<Waypoint>& path : battlefieldConfig.WaypointsByPath) {
        // From the castle backwards. Once there are enough, each further path adds only one more.
        for (int i = path.Count() - 1; i >= 0; --i) {
            const Fix distanceSquared = FixVector2::DistanceSquared(path[i].Position, towerPosition);
            if (distanceSquared > rangeSquared)
                continue;
            _spawnPoints.Add({&path[i], distanceSquared, {}});
            if (_spawnPoints.Count() >= maxAmount)
                break;
        }
    }
    // The farthest come first. The sort is stable, so waypoints at equal distance keep the order
    // in which they were found. It has to happen before the list below is filled, since that list
    // stores positions in this one.
    std::stable_sort(_spawnPoints.begin(), _spawnPoints.end(),
        [](const SpawnPoint& a, const SpawnPoint& b) { return a.DistanceSquared > b.DistanceSquared; });

    // Created even if no waypoint is in range, so that the search is not repeated.
    _availableSpawnPoints.emplace();
    // With 3 waypoints and an amount of 5 the list becomes 0, 1, 2, 0, 1 and is used up from the
    // end. The limit of 7 per waypoint means that no waypoint is listed more often than it has
    // lanes. Without waypoints the count is 0 and the modulo is not reached.
    const int count = std::min(_spawnPoints.Count() * SpawnPointsPerWaypoint, maxAmount);
    for (int i = 0; i < count; ++i)
        _availableSpawnPoints->Add(i % _spawnPoints.Count());
}

FixVector2 CactusLikeWeaponDefinition::GetPosition(Suid weaponSuid, IRandom& random)
{
    if (!_availableSpawnPoints || _availableSpawnPoints->IsEmpty())
        throw GameLogicException("There is no place left for a weapon of type " + ToText(Type()));
    const int index = _availableSpawnPoints->Last();
    _availableSpawnPoints->pop_back();
    SpawnPoint& point = _spawnPoints[index];
    List<int> freeOffsets;
    for (int offset = -MaxOffsetPivot; offset <= MaxOffsetPivot; ++offset) {
        if (!point.TakenOffsets.Contains(offset))
            freeOffsets.Add(offset);
    }
    // There is a free lane here, because each listing of a waypoint stands for one lane that is
    // not taken.
    const int offset = freeOffsets[random.NextInt(freeOffsets.Count())];
    point.TakenOffsets.Add(offset);
    _reservedPivots.Add(weaponSuid, {index, offset});
    return point.Waypoint->GetPositionByOffset(offset);
}

void CactusLikeWeaponDefinition::OnDespawn(Suid weaponSuid)
{
    // Copied, since the record is removed before its values are used. The weapon must have got its
    // place from GetPosition.
    const ReservedPivot pivot = _reservedPivots[weaponSuid];
    _reservedPivots.Remove(weaponSuid);
    _spawnPoints[pivot.SpawnPoint].TakenOffsets.Remove(pivot.Offset);
    // Added at the end, so this waypoint is the next one to be used.
    _availableSpawnPoints->Add(pivot.SpawnPoint);
}

JsonInfo CactusLikeWeaponConfiguration::GetJsonInfo()
{
    using Weapon = CactusLikeWeaponConfiguration;
    return Describe<Weapon, WeaponConfiguration>("CactusLikeWeaponConfiguration")
        .Member("minDamage", &Weapon::MinDamage)
        .Member("minCriticalHitChance", &Weapon::MinCriticalHitChance)
        .Member("minCriticalHitDamage", &Weapon::MinCriticalHitDamage)
        .Member("minDamageRange", &Weapon::MinDamageRange)
        .Member("maxDamage", &Weapon::Damage)
        .Member("maxCriticalHitChance", &Weapon::CriticalHitChance)
        .Member("maxCriticalHitDamage", &Weapon::CriticalHitDamage)
        .Member("maxDamageRange", &Weapon::MaxDamageRange)
        .Member("spawningTimeTicks", &Weapon::SpawningTimeTicks)
        .Member("growingTimeTicks", &Weapon::GrowingTimeTicks)
        .Member("pushSpeed", &Weapon::PushSpeed, Optional)
        .Member("statusEffectId", &Weapon::StatusEffectId, Optional);
}

} // namespace GameLogic
