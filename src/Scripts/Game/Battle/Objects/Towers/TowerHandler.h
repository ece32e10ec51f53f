#pragma once

#include "Game/Battle/Objects/Towers/TowerObject.h"

namespace Client {

/// Turns the simulation's calls about a tower into animations and sounds. Ignores calls after the tower's end.
class TowerHandler final : public GameLogic::ITowerView {
public:
    TowerHandler(TowerObject& towerObject, const WeaponSpawningTowerClientData& data,
        const BattleClientConfiguration& battleClientConfig, const IViewObjectsFinder& viewObjectsFinder);

    void Idle() override;
    void Load() override;
    void Shoot() override;
    void Cooldown() override;
    void Merge() override;
    void ActivateTowerSkill() override;
    void Remove() override;
    void UpdateTarget(GameLogic::Suid targetSuid, int loadingTicks) override;

private:
    const GameLogic::WeaponSpawningTowerDefinition& Definition() const;
    void PlayLoadAnimationIfNeeded(std::function<void()> onDone = {});
    void PlayIdle();
    void RotateIfNeeded();

    /// Empty after the end.
    Engine::Handle<TowerObject> _towerObject;
    Engine::Handle<const WeaponSpawningTowerClientData> _data;
    /// Null for other towers.
    const ReactiveWeaponSpawningTowerClientData* _reactiveData;
    const BattleClientConfiguration& _battleClientConfig;
    const IViewObjectsFinder& _viewObjectsFinder;
    int _updateToken;

    /// Whether the load animation was played since the last shot.
    bool _loaded = false;
    GameLogic::Suid _targetSuid;
    /// In battle time, until the shot.
    float _availableSecondsLeftForRotation = 0;
    float _lastRotatingTime = 0;
};

} // namespace Client
