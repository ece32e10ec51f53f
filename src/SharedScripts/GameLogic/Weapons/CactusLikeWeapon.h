#pragma once

#include "GameLogic/Battle/Waypoint.h"
#include "GameLogic/Weapons/HittingWeaponDefinition.h"
#include "Support/IndexedDictionary.h"

namespace GameLogic {

/// Grows beside a path until somebody touches it.
class CactusLikeWeaponConfiguration final : public WeaponConfigurationOf<WeaponType::CactusLike>,
                                            public WeaponHitConfiguration {
public:
    // The hit is that of a grown cactus. This is what it does when it begins to grow.

    IntMergeRankStat MinDamage;
    FixMergeRankStat MinCriticalHitChance;
    IntMergeRankStat MinCriticalHitDamage;

    Fix MinDamageRange;
    Fix MaxDamageRange;
    int SpawningTimeTicks = 0;
    int GrowingTimeTicks = 0;
    static constexpr GameLogic::PushType PushType = GameLogic::PushType::Away;

    static const JsonInfo& GetJsonInfo();
};

/// It also keeps the places near the paths where its cactuses grow.
class CactusLikeWeaponDefinition final : public HittingWeaponDefinitionOf<CactusLikeWeaponConfiguration> {
public:
    const int GrowingTimeTicks = Config.GrowingTimeTicks + GetIntStatLevelIncrease(StatType::Lifetime);
    /// When it begins to grow; when it is grown it hits with the damage data.
    HitData MinDamageData;

    using HittingWeaponDefinitionOf::HittingWeaponDefinitionOf;

    // What a cactus does at a point of its growth, from 0 to 1.

    HitData GetDamageData(Fix lifetimePhase) const { return HitData::Lerp(MinDamageData, DamageData, lifetimePhase); }
    CircleColliderConfiguration GetDamageCollider(Fix lifetimePhase) const;

    // Places. Each new cactus takes one and gives it back in the end.

    bool CanSpawnSibling(FixVector2 towerPosition, const BattlefieldConfiguration& battlefieldConfig) override;
    FixVector2 GetPosition(Suid weaponSuid, IRandom& random);
    void OnDespawn(Suid weaponSuid) override;

    std::unique_ptr<WeaponEntity> CreateWeapon(const WeaponSpawn& spawn) override;

private:
    /// A waypoint in range, with the lanes that are taken there.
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
    /// Positions in the list, the next one last. A point is there once for each lane at most. None before the first
    /// question.
    std::optional<List<int>> _availableSpawnPoints;
    IndexedDictionary<Suid, ReservedPivot> _reservedPivots;
};

} // namespace GameLogic
