/*
 * Implements a bee that switches between wandering and chasing. It starts idle and flies to random
 * places around its starting position until NotifyTargetsInRange gives it a target. Chase then
 * steers towards that monster and falls back to Idle when the target is lost or the bee strays for
 * too long. Touching a monster ends the bee.
 */
#include "GameLogic/Battle/Simulation/WeaponEntity.h"
#include "GameLogic/Weapons/BeeWeapon.h"

namespace GameLogic {

namespace {

/// Flies around its tower until a monster comes into range that other weapons will not kill already, chases it, and
/// stings the first monster that it touches.
class BeeWeaponEntity final : public WeaponEntityOf<BeeWeaponDefinition> {
public:
    BeeWeaponEntity(const WeaponSpawn& spawn, BeeWeaponDefinition& definition)
        : WeaponEntityOf(spawn, definition, WeaponStateType::Idle),
          _idleTicker(definition.Config.RandomDestinationTicks, [this] {
              // Picking a destination also resets this ticker, so the next interval starts from
              // there.
              PickNewRandomDestination();
              return false;
          })
    {
    }

    void Init(MonsterEntity*) override { PickNewRandomDestination(); }

    void NotifyTargetsInRange(const List<MonsterEntity*>& targets) override
    {
        // A bee that is attacking keeps its target; it has to become idle before it can take
        // another one.
        if (State != WeaponStateType::Idle)
            return;
        for (MonsterEntity* target : targets) {
            if (target->EstimatedFutureHealth() <= 0)
                continue;
            RemoveMainTarget();
            SetMainTarget(target);
            // Each attack adds a trigger. Their order decides which monster is stung first.
            CollisionTracker().CreateCollider(*this, Definition.Collider);
            View().Attack();
            State = WeaponStateType::Attacking;
            return;
        }
    }

    void Tick() override
    {
        if (State == WeaponStateType::Attacking)
            Chase();
        else
            Wander();
        WeaponEntityOf::Tick();
    }

    void OnCollision(ICollidable& other, FixVector2) override
    {
        // Any monster will do, not just the one being chased. The check also makes the cast below
        // valid.
        if (other.EntityType != EntityType::Monster)
            return;
        static_cast<MonsterEntity&>(other).TryHit(*this, Definition.DamageData, &Random());
        View().Hit();
        Done = true;
    }

private:
    void Chase()
    {
        const bool isOutOfRange = FixVector2::DistanceSquared(StartingPosition, Position)
            > Definition.ParentRange() * Definition.ParentRange();
        // Counts consecutive ticks outside the range, and one tick inside sets it back to 0. With
        // 3 allowed ticks the fourth in a row ends the chase; with 0 the first one does.
        _ticksOutOfRange = isOutOfRange ? _ticksOutOfRange + 1 : 0;
        // The main target is set whenever the state is attacking, since Idle clears both together.
        if (MainTarget()->CanBeTargeted() && _ticksOutOfRange <= Definition.Config.TicksAllowedOutOfRange)
            FlyTo(MainTarget()->Position, Definition.Config.AttackingSpeed);
        else
            Idle();
    }

    void Wander()
    {
        // Compares the distance flown with the distance planned, both squared. For a destination 5
        // away the bee stops once it has flown more than 5 (25 squared), then waits there until
        // the ticker picks a new place.
        const bool hasArrived
            = FixVector2::DistanceSquared(_positionBeforeDestination, Position) > _distanceToRandomDestinationSquared;
        if (hasArrived)
            Velocity = FixVector2::Zero;
        _idleTicker.Tick();
    }

    void Idle()
    {
        _ticksOutOfRange = 0;
        RemoveMainTarget();
        PickNewRandomDestination();
        State = WeaponStateType::Idle;
        View().Idle();
    }

    void PickNewRandomDestination()
    {
        _idleTicker.Reset();
        _positionBeforeDestination = Position;
        // The place is chosen around the starting position, not the current one, so wandering does
        // not drift away from the tower.
        const FixVector2 destination
            = StartingPosition + FixVector2::RandomPointInsideUnitSphere(Random()) * Definition.ParentRange();
        _distanceToRandomDestinationSquared = FixVector2::DistanceSquared(Position, destination);
        FlyTo(destination, Definition.Config.NormalSpeed);
    }

    void FlyTo(FixVector2 place, Fix speed) { Velocity = FixVector2::NormalizeExpensive(place - Position) * speed; }

    Ticker _idleTicker;
    FixVector2 _positionBeforeDestination;
    Fix _distanceToRandomDestinationSquared;
    int _ticksOutOfRange = 0;
};

} // namespace

std::unique_ptr<WeaponEntity> BeeWeaponDefinition::CreateWeapon(const WeaponSpawn& spawn)
{
    return std::make_unique<BeeWeaponEntity>(spawn, *this);
}

} // namespace GameLogic
