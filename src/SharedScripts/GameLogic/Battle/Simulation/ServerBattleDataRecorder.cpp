/*
 * Gathers the statistics of each tower placement while a battle runs. A new tower opens a record,
 * and a merge opens another one with a higher rank. Weapon recorders reach the current record
 * through their tower's recorder, so a hit counts for the record that is current when it lands.
 * Old records stay in the list, and the totals are sums over it.
 */
#include "GameLogic/Battle/Simulation/ServerBattleDataRecorder.h"

#include "GameLogic/Towers/TowerDefinition.h"
#include "Support/GLH.h"

namespace GameLogic {

class ServerBattleDataRecorder::ServerTowerDataRecorder final : public ITowerDataRecorder {
public:
    ServerTowerDataRecorder(ServerBattleDataRecorder& root, const ServerPlacementStatsRecorder& placement)
        : PlacementRecorder(root.AddPlacement(placement)), _root(root)
    {
    }

    // The record that counts at the moment. Merged replaces it, so others must read it anew each
    // time instead of keeping it.
    Ref<ServerPlacementStatsRecorder> PlacementRecorder;

    void Shot() override { ++PlacementRecorder->Shots; }
    void Merged() override
    {
        // Copies only what identifies the tower, so the counters start at 0 again. A rank 1 record
        // with 12 shots stays as it is, and a rank 2 record with 0 shots follows it.
        PlacementRecorder = _root.AddPlacement({.SlotId = PlacementRecorder->SlotId,
            .TowerId = PlacementRecorder->TowerId,
            .ConfigId = PlacementRecorder->ConfigId,
            .TowerLevel = PlacementRecorder->TowerLevel,
            .Rank = PlacementRecorder->Rank + 1});
    }
    void Ticked(bool active) override
    {
        ++PlacementRecorder->TotalTicks;
        PlacementRecorder->ActiveTicks += active;
    }
    void Removed() override { _root._lastRemovedSlotId = PlacementRecorder->SlotId; }

private:
    ServerBattleDataRecorder& _root;
};

class ServerBattleDataRecorder::ServerWeaponDataRecorder final : public IWeaponDataRecorder {
public:
    explicit ServerWeaponDataRecorder(ServerTowerDataRecorder& tower) : Tower(tower) { }

    ServerTowerDataRecorder& Tower;

    void Hit(Suid, int totalAmount, int appliedAmount, HitSourceType) override
    {
        ServerPlacementStatsRecorder& placement = *Tower.PlacementRecorder;
        ++placement.Hits;
        placement.TotalDamage += totalAmount;
        placement.AppliedDamage += appliedAmount;
    }
};

// Defined here because the nested recorder classes are only declared in the header.
ServerBattleDataRecorder::ServerBattleDataRecorder() = default;
ServerBattleDataRecorder::~ServerBattleDataRecorder() = default;

Ref<ServerPlacementStatsRecorder> ServerBattleDataRecorder::AddPlacement(ServerPlacementStatsRecorder placement)
{
    placement.PlacementTick = TickCount;
    // If slot 3 was emptied last, a tower in slot 3 is a replacement and one in slot 5 is not.
    // Either way the slot is forgotten afterwards, so it counts for one new record at most.
    placement.IsReplacement = placement.SlotId == _lastRemovedSlotId;
    _lastRemovedSlotId = -1;
    PlacementStatsRecorders.Add(New<ServerPlacementStatsRecorder>(std::move(placement)));
    return PlacementStatsRecorders.Last();
}

ITowerDataRecorder& ServerBattleDataRecorder::TowerCreated(
    Suid suid, const TowerDefinition& towerDefinition, int towerSlotIndex)
{
    const ServerPlacementStatsRecorder placement {.SlotId = towerSlotIndex,
        .TowerId = suid,
        .ConfigId = towerDefinition.Id(),
        .TowerLevel = towerDefinition.Level};
    return *_towers.Add(suid, New<ServerTowerDataRecorder>(*this, placement));
}

IWeaponDataRecorder& ServerBattleDataRecorder::WeaponCreated(
    Suid suid, Suid parentSuid, const WeaponDefinition& weaponDefinition)
{
    // A weapon can come from a tower or from another weapon. In the second case it takes over its
    // parent's tower, so a chain of any length leads back to the tower that began it.
    if (const Ref<ServerTowerDataRecorder>* const tower = _towers.TryGetValue(parentSuid))
        return *_weapons.Add(suid, New<ServerWeaponDataRecorder>(**tower));
    if (const Ref<ServerWeaponDataRecorder>* const parent = _weapons.TryGetValue(parentSuid))
        return *_weapons.Add(suid, New<ServerWeaponDataRecorder>((*parent)->Tower));
    // The weapons of spells belong to no tower.
    return IBattleDataRecorder::WeaponCreated(suid, parentSuid, weaponDefinition);
}

int ServerBattleDataRecorder::TotalDamage() const
{
    return GLH::SumInt(PlacementStatsRecorders, [](const auto& placement) { return placement->TotalDamage; });
}

int ServerBattleDataRecorder::AppliedDamage() const
{
    return GLH::SumInt(PlacementStatsRecorders, [](const auto& placement) { return placement->AppliedDamage; });
}

} // namespace GameLogic
