#include "GameLogic/Battle/Simulation/ServerBattleDataRecorder.h"

#include "GameLogic/Towers/TowerDefinition.h"
#include "Support/GLH.h"

namespace GameLogic {

class ServerBattleDataRecorder::TowerRecorder final : public ITowerDataRecorder {
public:
    TowerRecorder(ServerBattleDataRecorder& root, const ServerPlacementStatsRecorder& placement)
        : Placement(root.AddPlacement(placement)), _root(root)
    {
    }

    Ref<ServerPlacementStatsRecorder> Placement;

    void Shot() override { ++Placement->Shots; }
    void Merged() override
    {
        Placement = _root.AddPlacement({.SlotId = Placement->SlotId,
            .TowerId = Placement->TowerId,
            .ConfigId = Placement->ConfigId,
            .TowerLevel = Placement->TowerLevel,
            .Rank = Placement->Rank + 1});
    }
    void Ticked(bool active) override
    {
        ++Placement->TotalTicks;
        Placement->ActiveTicks += active;
    }
    void Removed() override { _root._lastRemovedSlotId = Placement->SlotId; }

private:
    ServerBattleDataRecorder& _root;
};

class ServerBattleDataRecorder::WeaponRecorder final : public IWeaponDataRecorder {
public:
    explicit WeaponRecorder(TowerRecorder& tower) : Tower(tower) { }

    TowerRecorder& Tower;

    void Hit(Suid, int totalAmount, int appliedAmount, HitSourceType) override
    {
        ServerPlacementStatsRecorder& placement = *Tower.Placement;
        ++placement.Hits;
        placement.TotalDamage += totalAmount;
        placement.AppliedDamage += appliedAmount;
    }
};

ServerBattleDataRecorder::ServerBattleDataRecorder() = default;
ServerBattleDataRecorder::~ServerBattleDataRecorder() = default;

Ref<ServerPlacementStatsRecorder> ServerBattleDataRecorder::AddPlacement(ServerPlacementStatsRecorder placement)
{
    placement.PlacementTick = TickCount;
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
    return *_towers.Add(suid, New<TowerRecorder>(*this, placement));
}

IWeaponDataRecorder& ServerBattleDataRecorder::WeaponCreated(
    Suid suid, Suid parentSuid, const WeaponDefinition& weaponDefinition)
{
    if (const Ref<TowerRecorder>* const tower = _towers.TryGetValue(parentSuid))
        return *_weapons.Add(suid, New<WeaponRecorder>(**tower));
    if (const Ref<WeaponRecorder>* const parent = _weapons.TryGetValue(parentSuid))
        return *_weapons.Add(suid, New<WeaponRecorder>((*parent)->Tower));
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
