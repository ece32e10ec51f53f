#pragma once

#include "GameLogic/Battle/Simulation/IEntitySimulation.h"
#include "GameLogic/Battle/Simulation/IHitSource.h"
#include "GameLogic/Towers/WeaponSpawningTowerDefinition.h"
#include "Support/Ticker.h"

namespace GameLogic {

class ITowerDataRecorder;
class ITowerView;

DEFINE_ENUM(TowerStateType, Idle, LoadingWeapon, Shooting, Cooldown);

/// A tower on the battlefield. It loads, shoots, and cools down after a number of shots. The subclass decides when it
/// starts to load and what its weapons aim at.
class TowerEntity : public IEntity, public IHitSource {
public:
    static std::unique_ptr<TowerEntity> CreateTower(GameLogic::Suid suid, IEntitySimulation& entitySimulation,
        Ref<WeaponSpawningTowerDefinition> definition, ITowerView& view, ITowerDataRecorder& recorder,
        FixVector2 position, bool towerSkillEnabled);

    const Ref<WeaponSpawningTowerDefinition> Definition;

    TowerEntity(GameLogic::Suid suid, IEntitySimulation& entitySimulation,
        Ref<WeaponSpawningTowerDefinition> definition, ITowerView& view, ITowerDataRecorder& recorder,
        FixVector2 position, bool towerSkillEnabled);

    /// Uses the tower's skill, if it has one. Must be called directly after the tower's creation.
    void Init() { ActivateTowerSkillIfEnabled(); }
    void Tick() override;

    void Merge(int additionalRank);
    /// Removes the tower and its weapons.
    void Remove();

    // The source of the skill's hits.

    GameLogic::Suid GetHitSourceSuid() const override { return Suid; }
    int BaseDamage() const override { return Definition->GetTowerSkillDamageData().BaseAmount; }
    FixVector2 GetPushVelocity(const MonsterEntity& target, const HitData& hit) const override;
    void OnHit(GameLogic::Suid, int, int, HitSourceType) override { }

protected:
    IEntitySimulation& EntitySimulation() const { return _entitySimulation; }
    ITowerView& View() const { return _view; }

    /// The monsters in range, in the shared list that nobody keeps.
    HittablesTracker& FindHittablesInRange() const;
    const List<WeaponEntity*>& Weapons() const { return _weapons; }
    /// Releases the places of weapons that are done, in the order of their creation: the places of the next ones depend
    /// on it.
    void ForgetEndedWeapons();
    void StartWeaponLoadingPhase(GameLogic::Suid targetSuid);
    bool HasRoomForWeapon();

    // Differences between the types of towers.

    virtual void BeforeTick() { }
    virtual void StartLoadingIfReady() { StartWeaponLoadingPhase(NoSuid); }
    virtual void LoadWeapon();
    virtual void Shoot();
    virtual bool CanWeaponBeSpawned() { return HasRoomForWeapon(); }
    virtual MonsterEntity* TakeTarget() { return nullptr; }
    virtual void Reset();

    Ticker _loadingTicker;
    Ticker _shootingTicker;
    /// For the statistics.
    bool _wasActiveDuringTick = false;

private:
    void ActivateTowerSkillIfEnabled();
    void RestartTickers();
    void WaitForNextShot();
    void TrySpawnWeapons();
    void CooldownIfNeeded();

    IEntitySimulation& _entitySimulation;
    ITowerView& _view;
    ITowerDataRecorder& _recorder;
    const bool _towerSkillEnabled;

    TowerStateType _state = TowerStateType::Idle;
    int _consecutiveTicksIdle = 0;
    Ticker _cooldownTicker;
    /// Some of them may be done by now.
    List<WeaponEntity*> _weapons;
    int _spawnedWeapons = 0;
    int _spawnedWeaponsInCurrentBatch = 0;
};

} // namespace GameLogic
