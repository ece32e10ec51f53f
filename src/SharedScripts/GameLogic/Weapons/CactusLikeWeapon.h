#pragma once

#include "GameLogic/Battle/Waypoint.h"
#include "GameLogic/Weapons/HittingWeaponDefinition.h"
#include "Support/IndexedDictionary.h"

namespace GameLogic {

/// Grows beside a path until a monster touches it.
class CactusLikeWeaponConfiguration final : public WeaponConfigurationOf<WeaponType::CactusLike>,
                                            public WeaponHitConfiguration {
public:
    // The hit of a new cactus. The inherited values are those of a grown one.

    IntMergeRankStat MinDamage;
    FixMergeRankStat MinCriticalHitChance;
    IntMergeRankStat MinCriticalHitDamage;

    Fix MinDamageRange;
    Fix MaxDamageRange;
    int SpawningTimeTicks = 0;
    int GrowingTimeTicks = 0;
    static constexpr GameLogic::PushType PushType = GameLogic::PushType::Away;

    static JsonInfo GetJsonInfo();
};

/// Also manages the places near the paths where the cactuses of a tower grow.
class CactusLikeWeaponDefinition final : public HittingWeaponDefinitionOf<CactusLikeWeaponConfiguration> {
public:
    const int GrowingTimeTicks = Config.GrowingTimeTicks + GetIntStatLevelIncrease(StatType::Lifetime);
    /// The hit of a new cactus. A grown one uses the damage data.
    HitData MinDamageData;

    using HittingWeaponDefinitionOf::HittingWeaponDefinitionOf;

    // The hit and its area at a point of the growth, from 0 to 1.

    HitData GetDamageData(Fix lifetimePhase) const { return HitData::Lerp(MinDamageData, DamageData, lifetimePhase); }
    CircleColliderConfiguration GetDamageCollider(Fix lifetimePhase) const;

    // Places. Each new cactus takes one and releases it when it ends.

    bool CanSpawnSibling(FixVector2 towerPosition, const BattlefieldConfiguration& battlefieldConfig) override;
    FixVector2 GetPosition(Suid weaponSuid, IRandom& random);
    void OnDespawn(Suid weaponSuid) override;

    std::unique_ptr<WeaponEntity> CreateWeapon(const WeaponSpawn& spawn) override;

private:
    /// A waypoint in range, with its occupied lanes.
    struct SpawnPoint {
        const GameLogic::Waypoint* Waypoint;
        Fix DistanceSquared;
        List<int> TakenOffsets;
    };
    struct ReservedPivot {
        int SpawnPoint;
        int Offset;
    };

    void RefreshValues() override;
    void CollectSpawnPoints(FixVector2 towerPosition, const BattlefieldConfiguration& battlefieldConfig);

    List<SpawnPoint> _spawnPoints;
    /// Positions in the list, the next one last. Each point is listed at most once per lane. Absent until the first
    /// use.
    std::optional<List<int>> _availableSpawnPoints;
    IndexedDictionary<Suid, ReservedPivot> _reservedPivots;
};

} // namespace GameLogic
