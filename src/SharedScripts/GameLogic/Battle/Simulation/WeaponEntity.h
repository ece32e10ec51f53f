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

enum class WeaponStateType { Flying, Idle, Attacking };
ENUM_NAMES(WeaponStateType, Flying, Idle, Attacking)

/// What a weapon begins with.
struct WeaponSpawn {
    GameLogic::Suid Suid;
    IEntitySimulation& EntitySimulation;
    IWeaponView& View;
    IWeaponDataRecorder& Recorder;
    FixVector2 Position;
};

/// A weapon on the battlefield. It announces the damage that it will do to its target, so that others don't waste
/// theirs.
///
/// Each kind is a class of its own beside its definition, which creates it. In a tick a weapon first acts on what
/// touched it in the tick before, then it moves.
class WeaponEntity : public IMoving, public IHitSource {
public:
    WeaponDefinition& BaseDefinition;

    /// Aims, if the kind does. Whoever creates a weapon calls this before anything else. Only some kinds can do without
    /// a target.
    virtual void Init(MonsterEntity* target);

    void Tick() override;
    void OnCollision(ICollidable&, FixVector2) override { }
    void Dispose() override { RemoveMainTarget(); }
    IWeaponView& MovingView() final { return _view; }

    /// Follows the definition, which was merged before.
    virtual void Merge();
    /// Ends the weapon.
    void Remove();

    // What some kinds want to know of their tower.

    /// The weapon's place among those of one shot.
    virtual void SetupAsShotSibling(int /*index*/, int /*count*/) { }
    /// The weapon's place among all of the tower on the field.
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

    /// Hits everybody in the tracker and empties it. False when nobody was there.
    bool HitEverybody(HittablesTracker& hittables, const HitData& hitData);
    /// Hits everybody within the shape, if there is one. False when nobody was hit.
    bool TrySplash(const std::optional<CircleColliderConfiguration>& collider, const HitData& hitData);

    /// Sends the weapon to where the target will be in so many ticks, and answers the place.
    FixVector2 FlyToMeet(const MonsterEntity& target, int ticks);
    /// Puts the weapon onto a circle. Its velocity is the way there, for whoever shows it.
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

/// The base of a kind, which knows its own definition.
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
