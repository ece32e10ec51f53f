#pragma once

#include "GameLogic/Enums.h"
#include "GameLogic/Monsters/MonsterCategory.h"
#include "Generated/OneOfN/CardConfigId.h"
#include "Support/FixVector2.h"
#include "Support/IndexedSet.h"

namespace Support {
class JsonInfo;
}

namespace GameLogic {

class BattlefieldConfiguration;
class DamageTypeConfiguration;
class DangerAreaConfiguration;
class JokerConfiguration;
class LogicConfiguration;
class MonsterConfiguration;
class MonsterPropertyConfiguration;
class SpellsConfiguration;
class StatusEffectConfiguration;
class TargetingConfiguration;
class TowerConfiguration;
class TowerPropertyConfiguration;
class TowerSkillConfiguration;
class WeaponConfiguration;

/// The settings of battles, and the records of everything that takes part in them.
class BattleConfiguration {
public:
    using MonsterTable = IndexedDictionary<MonsterConfigId, Ref<MonsterConfiguration>>;
    using TowerTable = IndexedDictionary<TowerConfigId, Ref<TowerConfiguration>>;

    // Cards and energy.

    int TowerDeckSize = 0;
    int MonsterDeckSize = 0;
    /// Cards in a hand; never more than the deck holds.
    int HandSize = 0;
    Fix StartingEnergy;
    Fix MaxEnergy;
    Fix EnergyPerTick;

    // The castle and the time limits.

    int StartingLives = 0;
    int MaxLevelBattleDurationSeconds = 0;
    int MaxPvpBattleDurationSeconds = 0;
    /// How long before the time limit the client warns.
    int OutOfTimeReaperDurationSeconds = 0;
    Fix CastleRadius;
    Fix CastlePushShieldRadius;

    // The ground.

    /// The speed that a push loses in each tick.
    Fix DefaultPushSpeedDecay;
    Fix WaypointAlmostReachedRadius;
    Fix WaypointReachedRadius;
    /// The centre of the battle's area.
    FixVector2 BattleBoundariesPosition;
    Fix BattleBoundariesWidth;
    Fix BattleBoundariesHeight;

    // Discarding a hand.

    bool DiscardHandEnabled = false;
    /// A main level index.
    int DiscardHandLevelUnlocked = 0;
    /// The part of the energy that is left afterwards.
    Fix EnergyRetainedOnDiscard;

    // Monsters and ranks.

    int MinionInvulnerabilityTicks = 0;
    /// Minions do not appear at waypoints nearer to the castle than this.
    int MinMinionSpawningWaypointDistanceFromCastle = 0;
    /// The number of ranks, so the highest index is one less.
    int MaxTowerMergeRank = 0;
    /// The radius of a monster's collider is half its size times this.
    Fix MonsterColliderSizeMultiplier;
    /// The energy that all monsters of a wave give together, by wave.
    List<int> MonsterEnergyByWave;

    Ref<GameLogic::DamageTypeConfiguration> DamageTypeConfiguration;
    Ref<SpellsConfiguration> Spells;
    Ref<GameLogic::TowerSkillConfiguration> TowerSkillConfiguration;
    Ref<JokerConfiguration> Jokers;

    MonsterTable Monsters;
    TowerTable Towers;
    IndexedDictionary<TowerPropertyConfigId, Ref<TowerPropertyConfiguration>> TowerProperties;
    IndexedDictionary<WeaponConfigId, Ref<WeaponConfiguration>> Weapons;
    IndexedDictionary<DangerAreaConfigId, Ref<DangerAreaConfiguration>> DangerAreas;
    IndexedDictionary<StatusEffectConfigId, Ref<StatusEffectConfiguration>> StatusEffects;
    IndexedDictionary<TargetingConfigId, Ref<TargetingConfiguration>> TargetingConfigurations;
    IndexedDictionary<MonsterPropertyConfigId, Ref<MonsterPropertyConfiguration>> MonsterProperties;
    IndexedDictionary<MonsterCategory, Ref<MonsterCategoryConfiguration>> MonsterCategoryConfigurations;
    IndexedDictionary<BattlefieldConfigId, Ref<BattlefieldConfiguration>> Battlefields;

    // What follows from the records.

    FixVector2 BattleBoundariesMin;
    FixVector2 BattleBoundariesMax;

    void Init(const LogicConfiguration& logicConfig);
    void Validate(const LogicConfiguration& logicConfig) const;

    // Cards. An unknown id throws.

    const Ref<MonsterConfiguration>& GetMonsterConfiguration(const MonsterConfigId& id) const;
    const Ref<TowerConfiguration>& GetTowerConfiguration(const TowerConfigId& id) const;
    RarityType GetCardRarity(const CardConfigId& cardConfigId) const;
    /// The weapons that end up on the battlefield; for a bottle, those that it leaves behind.
    IndexedSet<WeaponConfigId> GetWeaponIdsFromTowerId(const TowerConfigId& towerId) const;

    // The cards that can be owned at a time, in seconds of server time. A table never changes while somebody holds a
    // reference to it.

    Ref<const MonsterTable> GetOwnableMonsters(int64_t time) const;
    Ref<const TowerTable> GetOwnableTowers(int64_t time) const;

    static JsonInfo GetJsonInfo();

private:
    /// The last result, and the times between which it holds.
    template <typename Table> struct OwnableCards {
        Ref<const Table> Cards;
        int64_t MinTime = 0;
        int64_t MaxTime = 0;
    };

    template <typename Table, typename CanBeOwned>
    static Ref<const Table> FindOwnable(
        const Table& cards, OwnableCards<Table>& cache, int64_t time, CanBeOwned canBeOwned);

    mutable OwnableCards<MonsterTable> _ownableMonsters;
    mutable OwnableCards<TowerTable> _ownableTowers;
};

} // namespace GameLogic
