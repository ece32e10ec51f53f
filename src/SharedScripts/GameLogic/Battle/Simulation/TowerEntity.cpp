/*
 * Runs a tower as a state machine that advances with each Tick: idle, loading, shooting, perhaps
 * cooldown, and idle again. Tickers measure the phases, and their callbacks spawn the weapons or
 * change the state. The subclasses plug into this through virtual methods: one aims at a monster
 * and checks it until the shot, one needs no target, and one tells its weapons about the monsters
 * in range before each tick. They all share the list of spawned weapons, from which ended ones are
 * dropped before it is used.
 */
#include "GameLogic/Battle/Simulation/TowerEntity.h"

#include "GameLogic/Battle/Simulation/DataRecorders.h"
#include "GameLogic/Battle/Simulation/WeaponEntity.h"
#include "GameLogic/Battle/TargetingConfiguration.h"

namespace GameLogic {

TowerEntity::TowerEntity(GameLogic::Suid suid, IEntitySimulation& entitySimulation,
    Ref<WeaponSpawningTowerDefinition> definition, ITowerView& view, ITowerDataRecorder& recorder, FixVector2 position,
    bool towerSkillEnabled)
    : IEntity(suid, EntityType::Tower, position),
      Definition(std::move(definition)),
      _entitySimulation(entitySimulation),
      _view(view),
      _recorder(recorder),
      _towerSkillEnabled(towerSkillEnabled)
{
    RestartTickers();
}

// The callbacks call virtual methods when they fire, so the behaviour of the subclass applies even
// though the base constructor creates them.
void TowerEntity::RestartTickers()
{
    // It goes on until the weapons are there, so that after a refusal the next loading phase tries in its first tick.
    _loadingTicker = Ticker(Definition->LoadingTicks, [this] {
        TrySpawnWeapons();
        return false;
    });
    _shootingTicker = Ticker(Definition->ShootingTicks, [this] { CooldownIfNeeded(); });
    _cooldownTicker = Ticker(Definition->CooldownTicks, [this] { Reset(); });
}

// The skill.

void TowerEntity::ActivateTowerSkillIfEnabled()
{
    if (!_towerSkillEnabled)
        return;
    _view.ActivateTowerSkill();
    const HitData blast = Definition->GetTowerSkillDamageData();
    for (MonsterEntity* monster : FindHittablesInRange().Hittables())
        monster->TryHit(*this, blast, false);
}

FixVector2 TowerEntity::GetPushVelocity(const MonsterEntity& target, const HitData& hit) const
{
    return WeaponHelper::CalculateAwayPushVelocityExpensive(Position, target.Position, hit.PushSpeed);
}

HittablesTracker& TowerEntity::FindHittablesInRange() const
{
    HittablesTracker& found = _entitySimulation.FoundHittables;
    // The list still holds the previous search, perhaps that of another tower. Each call
    // overwrites the result of the last one.
    found.Clear();
    found.TryAddHittables(_entitySimulation.CollisionTracker, Definition->RangeTriggerCollider, Position,
        EntityType::Tower, CollisionLayers::GroundAndFlying);
    return found;
}

// Merging and removal.

void TowerEntity::Merge(int additionalRank)
{
    // Comes first, so that the skill and the new tickers below use the values of the merged
    // definition.
    Definition->Merge(additionalRank);
    _view.Merge();
    _recorder.Merged();
    ActivateTowerSkillIfEnabled();
    ForgetEndedWeapons();
    for (WeaponEntity* weapon : _weapons)
        weapon->Merge();
    // The state stays as it is: a tower merged while loading remains in that phase, but with a
    // fresh ticker.
    RestartTickers();
}

void TowerEntity::Remove()
{
    _view.Remove();
    Done = true;
    _recorder.Removed();
    ForgetEndedWeapons();
    for (WeaponEntity* weapon : _weapons)
        weapon->Remove();
}

// The rhythm.

void TowerEntity::Tick()
{
    // Runs before the state's work, so that the activity it notes is recorded for this same tick.
    BeforeTick();
    switch (_state) {
    case TowerStateType::Idle:
        WaitForNextShot();
        break;
    case TowerStateType::LoadingWeapon:
        LoadWeapon();
        break;
    case TowerStateType::Shooting:
        Shoot();
        break;
    case TowerStateType::Cooldown:
        _cooldownTicker.Tick();
        break;
    }
    _recorder.Ticked(_wasActiveDuringTick);
    _wasActiveDuringTick = false;
}

void TowerEntity::WaitForNextShot()
{
    // Reset sets this back to 0, so only an unbroken wait counts. With a cooldown of 30 ticks and
    // 2 of 3 weapons of a batch spawned, the 30th idle tick starts a new batch.
    ++_consecutiveTicksIdle;
    // A tower that was idle during a whole cooldown needs none.
    if (Definition->CooldownTicks > 0 && _consecutiveTicksIdle >= Definition->CooldownTicks)
        _spawnedWeaponsInCurrentBatch = 0;
    // This limit counts all weapons ever spawned, the next one only those still on the field. A
    // value of 0 turns either limit off.
    if (Definition->MaxLifetimeWeapons > 0 && _spawnedWeapons >= Definition->MaxLifetimeWeapons)
        return;
    if (Definition->MaxActiveWeapons > 0) {
        ForgetEndedWeapons();
        if (_weapons.Count() >= Definition->MaxActiveWeapons)
            return;
    }
    StartLoadingIfReady();
}

void TowerEntity::ForgetEndedWeapons()
{
    // The predicate sees each weapon once, so a weapon is released exactly when it leaves the
    // list. Ended weapons must still exist at this point, since their pointers are read.
    std::erase_if(_weapons, [this](const WeaponEntity* weapon) {
        if (weapon->Done)
            Definition->SpawningWeaponDefinition->OnDespawn(weapon->Suid);
        return weapon->Done;
    });
}

void TowerEntity::StartWeaponLoadingPhase(GameLogic::Suid targetSuid)
{
    _view.UpdateTarget(targetSuid, Definition->LoadingTicks);
    _view.Load();
    _state = TowerStateType::LoadingWeapon;
    // Loads at once, so the tick that starts the phase is also its first loading tick.
    LoadWeapon();
}

void TowerEntity::LoadWeapon()
{
    _wasActiveDuringTick = true;
    _loadingTicker.Tick();
}

void TowerEntity::Shoot()
{
    _wasActiveDuringTick = true;
    _shootingTicker.Tick();
}

bool TowerEntity::HasRoomForWeapon()
{
    return Definition->SpawningWeaponDefinition->CanSpawnSibling(Position, *_entitySimulation.BattlefieldConfig);
}

void TowerEntity::TrySpawnWeapons()
{
    ForgetEndedWeapons();
    if (!CanWeaponBeSpawned())
        return Reset();
    MonsterEntity* const target = TakeTarget();
    const int count = std::max(1, Definition->WeaponsPerShot);
    // The first weapon was covered by CanWeaponBeSpawned, and the others ask for room again. With
    // 3 weapons per shot and room for 2, two are spawned, each set up as one of 3. A setting of 0
    // still spawns one.
    for (int i = 0; i < count && (i == 0 || HasRoomForWeapon()); ++i) {
        WeaponEntity& weapon
            = _entitySimulation.CreateWeaponEntity(*Definition->SpawningWeaponDefinition, Suid, Position, target);
        _weapons.Add(&weapon);
        ++_spawnedWeapons;
        ++_spawnedWeaponsInCurrentBatch;
        weapon.SetupAsShotSibling(i, count);
    }
    // Dropped and added weapons change the indices and the count, so all are set up again: two old
    // weapons and a new one become 0, 1 and 2 of 3.
    for (int i = 0; i < _weapons.Count(); ++i)
        _weapons[i]->SetupAsActiveSibling(i, _weapons.Count());

    // Reached only after a spawn. A refusal returns earlier and leaves the loading ticker as it
    // is.
    _loadingTicker.Reset();
    _shootingTicker.Reset();
    _cooldownTicker.Reset();
    _view.Shoot();
    _recorder.Shot();
    _state = TowerStateType::Shooting;
    // Without a loading time, loading and the first tick of shooting share one tick.
    if (Definition->LoadingTicks == 0)
        Shoot();
}

void TowerEntity::CooldownIfNeeded()
{
    // With 2 weapons per shot, a batch of 3 and a cooldown, the first shot makes 2 and leads back
    // to idle. The second makes 4, which starts the cooldown and a new count.
    if (Definition->CooldownTicks <= 0 || _spawnedWeaponsInCurrentBatch < Definition->WeaponsPerBatchBeforeCooldown)
        return Reset();
    _spawnedWeaponsInCurrentBatch = 0;
    _state = TowerStateType::Cooldown;
    _view.Cooldown();
    _view.UpdateTarget(NoSuid, INT32_MAX);
    // Without a shooting time, this tick already counts for the cooldown.
    if (Definition->ShootingTicks == 0)
        _cooldownTicker.Tick();
}

void TowerEntity::Reset()
{
    _view.Idle();
    _state = TowerStateType::Idle;
    _consecutiveTicksIdle = 0;
}

namespace {

/// Aims at a monster and shoots.
class ReactiveWeaponSpawningTowerEntity final : public TowerEntity {
public:
    using TowerEntity::TowerEntity;

    /// A tower can be replaced while it aims.
    void Dispose() override { ShowCrosshair(false); }

private:
    void StartLoadingIfReady() override
    {
        if (MonsterEntity* const target = FindBestTarget()) {
            // Must come before the loading phase starts, because that calls LoadWeapon, which
            // reads the target.
            AimAt(target);
            StartWeaponLoadingPhase(target->Suid);
        }
    }

    void LoadWeapon() override
    {
        // The target is never null here: it is set before loading starts, and only Reset clears
        // it, which also leaves this state.
        if (!_target->CanBeTargeted() || !CanWeaponBeSpawned())
            return Reset();
        RetargetLoadingWeaponIfNeeded();
        TowerEntity::LoadWeapon();
    }

    void Shoot() override
    {
        const WeaponDefinition& weapon = *Definition->SpawningWeaponDefinition;
        if (weapon.ShootingDurationType() == ShootingDurationType::TowerShootingTicks)
            return TowerEntity::Shoot();
        // Here the phase lasts until all weapons of the tower have ended. It then goes straight to
        // idle, without the shooting ticker or a cooldown.
        ForgetEndedWeapons();
        if (Weapons().IsEmpty())
            Reset();
        else
            _wasActiveDuringTick = true;
    }

    bool CanWeaponBeSpawned() override
    {
        // Checked in each loading tick and again at the spawn, so a target that becomes unsuitable
        // ends the loading.
        return Definition->SpawningWeaponDefinition->CanSpawn(Position, *_target, 0)
            && TowerEntity::CanWeaponBeSpawned();
    }

    MonsterEntity* TakeTarget() override
    {
        // From now on the weapon marks the target.
        ShowCrosshair(false);
        return _target;
    }

    void Reset() override
    {
        AimAt(nullptr);
        View().UpdateTarget(NoSuid, INT32_MAX);
        TowerEntity::Reset();
    }

    MonsterEntity* FindBestTarget() const
    {
        HittablesTracker& found = FindHittablesInRange();
        // Narrows the shared list in place, asking with the loading time because the weapon would
        // only appear after it.
        found.Filter([&](const MonsterEntity& monster) {
            return Definition->SpawningWeaponDefinition->CanSpawn(Position, monster, Definition->LoadingTicks);
        });
        return found.TryGetBestTarget(Definition->TargetingConfiguration());
    }

    /// Chooses another target while there is time, when this one is dead or about to die.
    void RetargetLoadingWeaponIfNeeded()
    {
        const TargetingConfiguration& targeting = Definition->TargetingConfiguration();
        const int lockTicks = targeting.TicksBeforeShootingWhenTargetBecomesLocked;
        const int ticksLeft = Definition->LoadingTicks - _loadingTicker.Ticks();
        // A negative lock time turns retargeting off. With 20 loading ticks and a lock of 8, the
        // target can change after 12 ticks, when 8 are left, but not after 13.
        if (lockTicks < 0 || ticksLeft < lockTicks || targeting.IsTargetAlive(*_target))
            return;
        if (MonsterEntity* const target = FindBestTarget()) {
            AimAt(target);
            // Loading goes on for the new target, so the view gets the remaining ticks and not the
            // full time. If no other target is found, the old one stays.
            View().UpdateTarget(target->Suid, ticksLeft);
        }
    }

    void AimAt(MonsterEntity* target)
    {
        // The crosshair must go before the target changes, or the marking would be taken from the
        // wrong monster.
        ShowCrosshair(false);
        _target = target;
        ShowCrosshair(target && Definition->SpawningWeaponDefinition->ShowCrosshairOnTarget());
    }

    void ShowCrosshair(bool isShown)
    {
        // Keeps each added marking paired with one removal. It also protects a null target, since
        // no crosshair is shown without a target.
        if (isShown == _isCrosshairShown)
            return;
        _isCrosshairShown = isShown;
        _target->AddMarkingCount(HittableMarking::CrosshairTarget, isShown ? 1 : -1);
    }

    MonsterEntity* _target = nullptr;
    bool _isCrosshairShown = false;
};

/// Keeps its weapons on the field, without a target.
class PassiveWeaponSpawningTowerEntity final : public TowerEntity {
public:
    using TowerEntity::TowerEntity;
};

/// Launches its weapons and reports the monsters in range to them.
class ProactiveWeaponSpawningTowerEntity final : public TowerEntity {
public:
    using TowerEntity::TowerEntity;

private:
    void BeforeTick() override
    {
        const HittablesTracker& found = FindHittablesInRange();
        ForgetEndedWeapons();
        for (WeaponEntity* weapon : Weapons())
            weapon->NotifyTargetsInRange(found.Hittables());
        // Monsters in range make the tick active even when the tower is idle. Loading or shooting
        // can still set the flag later in the tick.
        _wasActiveDuringTick = !found.IsEmpty();
    }
};

} // namespace

std::unique_ptr<TowerEntity> TowerEntity::CreateTower(GameLogic::Suid suid, IEntitySimulation& entitySimulation,
    Ref<WeaponSpawningTowerDefinition> definition, ITowerView& view, ITowerDataRecorder& recorder, FixVector2 position,
    bool towerSkillEnabled)
{
    // The argument only carries the type, so that the lambda can deduce which tower class to
    // build.
    const auto create = [&]<typename Tower>(std::type_identity<Tower>) -> std::unique_ptr<TowerEntity> {
        return std::make_unique<Tower>(suid, entitySimulation, definition, view, recorder, position, towerSkillEnabled);
    };
    switch (definition->Type()) {
    case TowerType::PassiveWeaponSpawning:
        return create(std::type_identity<PassiveWeaponSpawningTowerEntity>());
    case TowerType::ReactiveWeaponSpawning:
        return create(std::type_identity<ReactiveWeaponSpawningTowerEntity>());
    case TowerType::ProactiveWeaponSpawning:
        return create(std::type_identity<ProactiveWeaponSpawningTowerEntity>());
    }
    // A new tower type needs its own case above, or creating it ends here.
    throw GameLogicException("Unknown tower type " + ToText(definition->Type()));
}

} // namespace GameLogic
