#pragma once

#include "GameLogic/Battle/Simulation/EntityCollider.h"
#include "GameLogic/Battle/Simulation/HittablesTracker.h"
#include "GameLogic/Battle/Simulation/IEntitySimulation.h"
#include "GameLogic/Battle/Simulation/IHitSource.h"
#include "GameLogic/Battle/Simulation/MonsterEntity.h"
#include "GameLogic/Battle/Simulation/Views.h"
#include "GameLogic/Weapons/WeaponDefinition.h"
#include "GameLogic/Weapons/WeaponHelper.h"
#include "Support/Ticker.h"

namespace GameLogic {

class IWeaponDataRecorder;

DEFINE_ENUM(WeaponStateType, Flying, Idle, Attacking);

/// The arguments of a new weapon.
struct WeaponSpawn {
    GameLogic::Suid Suid;
    IEntitySimulation& EntitySimulation;
    IWeaponView& View;
    IWeaponDataRecorder& Recorder;
    FixVector2 Position;
};

/// A weapon on the battlefield. It marks its target with the damage that it will do, so that other towers can choose
/// another one.
///
/// Each kind is a class of its own beside its definition, which creates it. In a tick a weapon first handles the
/// contacts of the last tick, then it moves.
class WeaponEntity : public IMoving, public IHitSource {
public:
    WeaponDefinition& BaseDefinition;

    /// Aims, if the kind does. Must be called directly after the weapon's creation. Only some kinds work without a
    /// target.
    virtual void Init(MonsterEntity* target);

    void Tick() override;
    void OnCollision(ICollidable&, FixVector2) override { }
    void Dispose() override { RemoveMainTarget(); }
    IWeaponView& MovingView() final { return _view; }

    /// Takes over the definition, which was merged before.
    virtual void Merge();
    /// Removes the weapon.
    void Remove();

    // Called by the tower for kinds that arrange themselves.

    /// The weapon's position among those of one shot.
    virtual void SetupAsShotSibling(int /*index*/, int /*count*/) { }
    /// The weapon's position among all of the tower on the field.
    virtual void SetupAsActiveSibling(int /*index*/, int /*count*/) { }
    virtual void NotifyTargetsInRange(const List<MonsterEntity*>&) { }

    GameLogic::Suid GetHitSourceSuid() const override { return Suid; }
    int BaseDamage() const override { return BaseDefinition.BaseDamage(); }
    FixVector2 GetPushVelocity(const MonsterEntity& target, const HitData& hit) const override;
    void OnHit(GameLogic::Suid hitEntitySuid, int amount, int appliedAmount, HitSourceType damageSourceType) override;

protected:
    WeaponEntity(const WeaponSpawn& spawn, WeaponDefinition& definition, WeaponStateType initialState);

    IEntitySimulation& EntitySimulation() const { return _entitySimulation; }
    ICollisionTracker& CollisionTracker() const { return _entitySimulation.CollisionTracker; }
    DeterministicRandom& Random() const { return _entitySimulation.Random; }
    IWeaponView& View() const { return _view; }

    MonsterEntity* MainTarget() const { return _mainTarget; }
    void SetMainTarget(MonsterEntity* target);
    void RemoveMainTarget();

    /// Hits all monsters in the tracker and clears it. False when there was none.
    bool HitEverybody(HittablesTracker& hittables, const HitData& hitData);
    /// Hits all monsters within the shape, if there is one. False when none was hit.
    bool TrySplash(const std::optional<CircleColliderConfiguration>& collider, const HitData& hitData);

    /// Sends the weapon to where the target will be after that many ticks, and returns that position.
    FixVector2 FlyToMeet(const MonsterEntity& target, int ticks);
    /// Moves the weapon to a position on a circle. Its velocity is the distance to it, for the view.
    void MoveOnCircle(FixVector2 centre, Fix radius, Fix angle);

    bool IsBeyond(FixVector2 position, Fix distance) const
    {
        return WeaponHelper::MaxTravelDistanceExceeded(StartingPosition, position, distance);
    }

    const FixVector2 StartingPosition;
    WeaponStateType State;

private:
    IEntitySimulation& _entitySimulation;
    IWeaponView& _view;
    IWeaponDataRecorder& _recorder;
    MonsterEntity* _mainTarget = nullptr;
    int _markingDamage = 0;
};

/// The base of a kind, with its type of definition.
template <typename TDefinition> class WeaponEntityOf : public WeaponEntity {
public:
    WeaponEntityOf(const WeaponSpawn& spawn, TDefinition& definition, WeaponStateType initialState)
        : WeaponEntity(spawn, definition, initialState), Definition(definition)
    {
    }

protected:
    TDefinition& Definition;
};

/// The base of a kind that touches monsters with the collider of its definition.
template <typename TDefinition> class TouchingWeaponEntityOf : public WeaponEntityOf<TDefinition> {
public:
    TouchingWeaponEntityOf(const WeaponSpawn& spawn, TDefinition& definition, WeaponStateType initialState)
        : WeaponEntityOf<TDefinition>(spawn, definition, initialState),
          _collider(spawn.EntitySimulation.CollisionTracker.CreateCollider(*this, definition.Collider))
    {
    }

    void Merge() override
    {
        WeaponEntity::Merge();
        _collider.Reconfigure(this->Definition.Collider);
    }

private:
    EntityCollider& _collider;
};

} // namespace GameLogic
