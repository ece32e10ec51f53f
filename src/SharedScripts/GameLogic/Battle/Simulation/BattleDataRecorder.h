#pragma once

#include "GameLogic/Battle/Simulation/DataRecorders.h"
#include "GameLogic/Battle/Simulation/MonsterEntity.h"
#include "GameLogic/Cards/CardInstance.h"
#include "Support/IndexedDictionary.h"
#include "Support/IndexedSet.h"

#include <array>
#include <functional>

namespace GameLogic {

/// One hit, split into the health that the target lost and the rest.
struct HitRecord {
    int Applied;
    int Overflow;
    GameLogic::HitSourceType HitSourceType;
};

struct EnergyRecord {
    Fix Applied;
    BattleEnergySource Source;
};

class MonsterDataRecorder final : public IMonsterDataRecorder {
public:
    List<HitRecord> Hits;
    int PushCount = 0;
    GameLogic::CauseOfDeath CauseOfDeath {};
    int TickCount = 0;

    void Hit(int totalAmount, int appliedAmount, HitSourceType hitSourceType) override
    {
        Hits.Add({appliedAmount, totalAmount - appliedAmount, hitSourceType});
    }
    void Pushed() override { ++PushCount; }
    void Dead(GameLogic::CauseOfDeath causeOfDeath) override { CauseOfDeath = causeOfDeath; }
    void Ticked(MonsterStateType) override { ++TickCount; }
};

class WeaponDataRecorder final : public IWeaponDataRecorder {
public:
    /// The weapons that this one launched.
    List<Ref<WeaponDataRecorder>> Children;
    List<HitRecord> Hits;
    IndexedSet<Suid> HitEntitySuids;
    int TickCount = 0;

    void Hit(Suid hitEntitySuid, int totalAmount, int appliedAmount, HitSourceType hitSourceType) override;
    void Ticked(WeaponStateType) override { ++TickCount; }

    int AppliedDamage() const;
    int OverflowDamage() const;

    // Including all weapons that came from it.

    int TotalHitEntities() const;
    int TotalAppliedDamage() const;
    int TotalOverflowDamage() const;
    /// Including only the weapons that it launched itself.
    int TotalUniqueHitEntities() const;
};

/// What a tower did at one merge rank.
class MergeRankTowerRecord {
public:
    List<Ref<WeaponDataRecorder>> Weapons;
    int ActiveTickCount = 0;
    int ShotCount = 0;

    int TotalDamagedEntities() const;
    int TotalUniqueDamagedEntities() const;
    int TotalAppliedDamage() const;
    int TotalOverflowDamage() const;

    // Averages for people to read; 0 where the divisor is 0.

    float DamagePerActiveTick() const;
    float OverflowDamagePerActiveTick() const;
    float DamagePerShot() const;
    float DamagedEntitiesPerShot() const;
};

class TowerDataRecorder final : public ITowerDataRecorder {
public:
    const TowerConfigId ConfigId;
    const int SlotId;
    /// By the index of the rank.
    std::array<MergeRankTowerRecord, 10> MergeRankTowerRecords;
    int MergeRankIndex = 0;
    int TickCount = 0;
    bool Done = false;
    std::function<void()> OnMergeRankIncreased;

    TowerDataRecorder(TowerConfigId configId, int slotId) : ConfigId(std::move(configId)), SlotId(slotId) { }

    MergeRankTowerRecord& CurrentRecord() { return MergeRankTowerRecords.at(size_t(MergeRankIndex)); }

    void Shot() override { ++CurrentRecord().ShotCount; }
    void Merged() override;
    void Ticked(bool active) override;
    void Removed() override { Done = true; }
};

/// Keeps all statistics of a battle, for analysis and balancing. Damage counts for the tower that launched the weapon,
/// at the merge rank that it had then.
class BattleDataRecorder final : public IBattleDataRecorder {
public:
    int WaveIndex = -1;
    int TickCount = 0;
    IndexedDictionary<int, int> WaveChangeTicksByWave;
    IndexedDictionary<int, int> MonstersHealthByWave;
    List<EnergyRecord> EnergyRecords;
    List<List<CardDefinition>> DrawnHands;
    IndexedDictionary<Suid, Ref<MonsterDataRecorder>> MonsterDataRecorders;
    IndexedDictionary<Suid, Ref<TowerDataRecorder>> TowerDataRecorders;
    IndexedDictionary<Suid, Ref<WeaponDataRecorder>> WeaponDataRecorders;

    // Called with each new recorder, when set.

    std::function<void(MonsterDataRecorder&)> OnMonsterCreated;
    std::function<void(TowerDataRecorder&)> OnTowerCreated;
    std::function<void(WeaponDataRecorder&)> OnWeaponCreated;

    void NewHand(const List<CardDefinition>& cardsInHand) override { DrawnHands.Add(cardsInHand); }
    void WaveChanged() override { WaveChangeTicksByWave.Add(++WaveIndex, TickCount); }
    void Ticked() override { ++TickCount; }
    void EnergyGained(Fix actualEnergyGain, BattleEnergySource source) override
    {
        EnergyRecords.Add({actualEnergyGain, source});
    }
    IMonsterDataRecorder& MonsterCreated(Suid suid, const MonsterDefinition& monsterDefinition) override;
    ITowerDataRecorder& TowerCreated(Suid suid, const TowerDefinition& towerDefinition, int towerSlotIndex) override;
    IWeaponDataRecorder& WeaponCreated(Suid suid, Suid parentSuid, const WeaponDefinition& weaponDefinition) override;

    int TotalAppliedDamage() const;
    int TotalOverflowDamage() const;
    IndexedDictionary<BattleEnergySource, Fix> EnergyGainedBySource() const;
};

} // namespace GameLogic
