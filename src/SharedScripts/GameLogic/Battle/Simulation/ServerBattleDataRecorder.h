#pragma once

#include "GameLogic/Battle/Simulation/DataRecorders.h"
#include "GameLogic/Ids.h"
#include "Support/IndexedDictionary.h"
#include "Support/Ref.h"

namespace GameLogic {

/// The statistics of a tower from the moment when it was placed or merged until it is merged again or removed.
class ServerPlacementStatsRecorder {
public:
    int SlotId = 0;
    int PlacementTick = 0;
    Suid TowerId;
    TowerConfigId ConfigId;
    int TowerLevel = 0;
    /// The merge rank, from 1 on.
    int Rank = 1;
    /// It replaced another tower.
    bool IsReplacement = false;

    int TotalTicks = 0;
    int ActiveTicks = 0;
    int TotalDamage = 0;
    int AppliedDamage = 0;
    int Shots = 0;
    int Hits = 0;
};

/// Keeps one record for each placement of a tower, for the replays on the server. The hits of a tower's weapons count
/// for its placement at that time.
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
    /// The slot of the last removed tower, until another one replaces it; else -1.
    int _lastRemovedSlotId = -1;
};

} // namespace GameLogic
