/*
 * Collects what monsters, towers and weapons do in a battle and adds it up on request. Each weapon
 * recorder hangs below the tower rank or the weapon that launched it, so totals for a tower run
 * down this tree. All weapons are also kept in one flat list, from which the totals of the battle
 * come.
 */
#include "GameLogic/Battle/Simulation/BattleDataRecorder.h"

#include "GameLogic/Towers/TowerDefinition.h"
#include "Support/GLH.h"

namespace GameLogic {

namespace {

/// The sum of a value over all recorders of a list.
int Sum(const List<Ref<WeaponDataRecorder>>& weapons, int (WeaponDataRecorder::*value)() const)
{
    return GLH::SumInt(weapons, [value](const Ref<WeaponDataRecorder>& weapon) { return ((*weapon).*value)(); });
}

float Average(int sum, int count)
{
    return count > 0 ? float(sum) / float(count) : 0;
}

} // namespace

// Weapons.

void WeaponDataRecorder::Hit(Suid hitEntitySuid, int totalAmount, int appliedAmount, HitSourceType hitSourceType)
{
    // A hit of 50 on a target with 30 health left is kept as 30 applied and 20 overflow.
    Hits.Add({appliedAmount, totalAmount - appliedAmount, hitSourceType});
    // The set keeps a target once, however often this weapon hits it, while Hits grows with each
    // hit.
    HitEntitySuids.Add(hitEntitySuid);
}

int WeaponDataRecorder::AppliedDamage() const
{
    return GLH::SumInt(Hits, [](const HitRecord& hit) { return hit.Applied; });
}

int WeaponDataRecorder::OverflowDamage() const
{
    return GLH::SumInt(Hits, [](const HitRecord& hit) { return hit.Overflow; });
}

int WeaponDataRecorder::TotalHitEntities() const
{
    // Each child calls this method for its own children, so weapons launched by launched weapons
    // count as well. A target hit three times counts three times.
    return Hits.Count() + Sum(Children, &WeaponDataRecorder::TotalHitEntities);
}

int WeaponDataRecorder::TotalAppliedDamage() const
{
    return AppliedDamage() + Sum(Children, &WeaponDataRecorder::TotalAppliedDamage);
}

int WeaponDataRecorder::TotalOverflowDamage() const
{
    return OverflowDamage() + Sum(Children, &WeaponDataRecorder::TotalOverflowDamage);
}

int WeaponDataRecorder::TotalUniqueHitEntities() const
{
    // The sets are counted one by one and not merged: a target hit by this weapon and by one of
    // its children counts twice.
    return HitEntitySuids.Count()
        + GLH::SumInt(Children, [](const Ref<WeaponDataRecorder>& child) { return child->HitEntitySuids.Count(); });
}

// Towers.

int MergeRankTowerRecord::TotalDamagedEntities() const
{
    return Sum(Weapons, &WeaponDataRecorder::TotalHitEntities);
}

int MergeRankTowerRecord::TotalUniqueDamagedEntities() const
{
    return Sum(Weapons, &WeaponDataRecorder::TotalUniqueHitEntities);
}

int MergeRankTowerRecord::TotalAppliedDamage() const
{
    return Sum(Weapons, &WeaponDataRecorder::TotalAppliedDamage);
}

int MergeRankTowerRecord::TotalOverflowDamage() const
{
    return Sum(Weapons, &WeaponDataRecorder::TotalOverflowDamage);
}

float MergeRankTowerRecord::DamagePerActiveTick() const
{
    return Average(TotalAppliedDamage(), ActiveTickCount);
}

float MergeRankTowerRecord::OverflowDamagePerActiveTick() const
{
    return Average(TotalOverflowDamage(), ActiveTickCount);
}

float MergeRankTowerRecord::DamagePerShot() const
{
    return Average(TotalAppliedDamage(), ShotCount);
}

float MergeRankTowerRecord::DamagedEntitiesPerShot() const
{
    return Average(TotalDamagedEntities(), Weapons.Count());
}

void TowerDataRecorder::Merged()
{
    // The rank goes up before the callback, so an observer that asks for CurrentRecord gets the
    // new, still empty record. The array has 10 records; an index of 10 or more makes the next
    // CurrentRecord throw.
    ++MergeRankIndex;
    if (OnMergeRankIncreased)
        OnMergeRankIncreased();
}

void TowerDataRecorder::Ticked(bool active)
{
    ++TickCount;
    if (active)
        ++CurrentRecord().ActiveTickCount;
}

// The battle.

template <typename Recorder>
static Recorder& Announce(const Ref<Recorder>& recorder, const std::function<void(Recorder&)>& observer)
{
    // By now the recorder is in its dictionary, and a weapon is also linked to its parent, so the
    // observer can look it up there.
    if (observer)
        observer(*recorder);
    return *recorder;
}

IMonsterDataRecorder& BattleDataRecorder::MonsterCreated(Suid suid, const MonsterDefinition& monsterDefinition)
{
    // The first monster of a wave finds no entry and starts from 0. Monsters of 100 and 150 health
    // in one wave give 250.
    const int* const health = MonstersHealthByWave.TryGetValue(WaveIndex);
    MonstersHealthByWave.Set(WaveIndex, (health ? *health : 0) + monsterDefinition.Health);
    return Announce(MonsterDataRecorders.Add(suid, New<MonsterDataRecorder>()), OnMonsterCreated);
}

ITowerDataRecorder& BattleDataRecorder::TowerCreated(
    Suid suid, const TowerDefinition& towerDefinition, int towerSlotIndex)
{
    return Announce(
        TowerDataRecorders.Add(suid, New<TowerDataRecorder>(towerDefinition.Id(), towerSlotIndex)), OnTowerCreated);
}

IWeaponDataRecorder& BattleDataRecorder::WeaponCreated(Suid suid, Suid parentSuid, const WeaponDefinition&)
{
    // Weapons of spells have no parent here.
    const auto weapon = New<WeaponDataRecorder>();
    // The weapon stays in the record of the rank at launch. If the tower merges while it is in
    // flight, its later hits still count for the old rank, because the record shares the recorder.
    if (const Ref<TowerDataRecorder>* const tower = TowerDataRecorders.TryGetValue(parentSuid))
        (*tower)->CurrentRecord().Weapons.Add(weapon);
    else if (const Ref<WeaponDataRecorder>* const parent = WeaponDataRecorders.TryGetValue(parentSuid))
        (*parent)->Children.Add(weapon);
    return Announce(WeaponDataRecorders.Add(suid, weapon), OnWeaponCreated);
}

int BattleDataRecorder::TotalAppliedDamage() const
{
    // Takes the damage of each weapon without its children: they are in this dictionary too, and
    // TotalAppliedDamage of the weapons would count them again.
    return GLH::SumInt(WeaponDataRecorders, [](const auto& weapon) { return weapon.Value->AppliedDamage(); });
}

int BattleDataRecorder::TotalOverflowDamage() const
{
    return GLH::SumInt(WeaponDataRecorders, [](const auto& weapon) { return weapon.Value->OverflowDamage(); });
}

IndexedDictionary<BattleEnergySource, Fix> BattleDataRecorder::EnergyGainedBySource() const
{
    IndexedDictionary<BattleEnergySource, Fix> energies;
    for (const EnergyRecord& record : EnergyRecords) {
        const Fix* const energy = energies.TryGetValue(record.Source);
        energies.Set(record.Source, (energy ? *energy : Fix::Zero) + record.Applied);
    }
    return energies;
}

} // namespace GameLogic
