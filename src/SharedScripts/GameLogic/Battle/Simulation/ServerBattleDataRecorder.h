#pragma once

#include "GameLogic/Battle/Simulation/DataRecorders.h"
#include "GameLogic/Ids.h"
#include "Support/IndexedDictionary.h"
#include "Support/Ref.h"

namespace GameLogic {

/// What a tower did from the moment it was placed or merged until it was merged again or removed.
class ServerPlacementStatsRecorder {
public:
    int SlotId = 0;
    int PlacementTick = 0;
    Suid TowerId;
    TowerConfigId ConfigId;
    int TowerLevel = 0;
    /// The merge rank, from 1 on.
    int Rank = 1;
    /// It took the place of another tower.
    bool IsReplacement = false;

    int TotalTicks = 0;
    int ActiveTicks = 0;
    int TotalDamage = 0;
    int AppliedDamage = 0;
    int Shots = 0;
    int Hits = 0;
};

/// Keeps one record for each placement of a tower, for the server's replays. Whatever a tower's weapons hit counts for
/// the placement that is current then.
class ServerBattleDataRecorder final : public IBattleDataRecorder {
public:
    ServerBattleDataRecorder();
    ~ServerBattleDataRecorder() override;

    int TickCount = 0;
    int WaveIndex = -1;
    List<Ref<ServerPlacementStatsRecorder>> PlacementStatsRecorders;

    void WaveChanged() override { ++WaveIndex; }
    void Ticked() override { ++TickCount; }
    ITowerDataRecorder& TowerCreated(Suid suid, const TowerDefinition& towerDefinition, int towerSlotIndex) override;
    IWeaponDataRecorder& WeaponCreated(Suid suid, Suid parentSuid, const WeaponDefinition& weaponDefinition) override;

    int TotalDamage() const;
    int AppliedDamage() const;

private:
    class ServerTowerDataRecorder;
    class ServerWeaponDataRecorder;

    Ref<ServerPlacementStatsRecorder> AddPlacement(ServerPlacementStatsRecorder placement);

    IndexedDictionary<Suid, Ref<ServerTowerDataRecorder>> _towers;
    IndexedDictionary<Suid, Ref<ServerWeaponDataRecorder>> _weapons;
    /// Of the tower that was removed last and that no other one has replaced yet, or -1.
    int _lastRemovedSlotId = -1;
};

} // namespace GameLogic
