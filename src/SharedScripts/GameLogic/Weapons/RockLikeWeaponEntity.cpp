/*
 * Takes a rock through its flight, one strike on landing and a rest as an obstacle until its
 * lifetime ends. The state separates these stages: Tick lands the rock once and afterwards handles
 * the monsters that OnCollision has gathered. One tracker serves both the search on landing and
 * the later contacts.
 */
#include "GameLogic/Battle/Simulation/WeaponEntity.h"
#include "GameLogic/Weapons/RockLikeWeapon.h"

namespace GameLogic {

namespace {

/// Hits the monster nearest to its landing point and then stays as an obstacle for some time. Heavy monsters can push
/// it.
class RockLikeWeaponEntity final : public WeaponEntityOf<RockLikeWeaponDefinition> {
public:
    RockLikeWeaponEntity(const WeaponSpawn& spawn, RockLikeWeaponDefinition& definition)
        : WeaponEntityOf(spawn, definition, WeaponStateType::Flying),
          _obstacleLifetimeTicker(definition.ObstacleLifetimeTicks, [this] { Ground(); })
    {
        Mass = definition.Config.ObstacleMass;
        CollisionDrag = definition.Config.ObstacleDrag;
    }

    void Init(MonsterEntity* target) override
    {
        WeaponEntityOf::Init(target);
        const FixVector2 aim = FlyToMeet(*target, Definition.Config.TicksToTargetPosition);
        // The flight ends at the meeting point, not at the edge of the tower's range.
        _maxTravelDistance = FixVector2::DistanceExpensive(StartingPosition, aim);
    }

    void OnCollision(ICollidable& other, FixVector2 displacement) override
    {
        // The displacement applies in any stage, but a contact is kept for Tick only after the
        // landing.
        Position += displacement;
        if (HasLanded())
            _hittables.TryAddHittable(other);
    }

    void Tick() override
    {
        // Looks one step ahead so that the rock does not overshoot: with a speed of 3 and a
        // distance of 10 it lands at 9, since the next step would reach 12.
        if (HasLanded())
            LieInTheWay();
        else if (IsBeyond(Position + Velocity, _maxTravelDistance))
            Land();
        // Contacts count for one tick only; otherwise a monster that has moved on would still get
        // the status effect.
        _hittables.Clear();
        WeaponEntityOf::Tick();
    }

private:
    bool HasLanded() const { return State != WeaponStateType::Flying; }

    void Land()
    {
        // The body keeps the layers of the flying rock.
        CollisionTracker().CreateCollider(*this, Definition.ObstacleCollider);
        Velocity = FixVector2::Zero;
        _hittables.TryAddHittables(CollisionTracker(), Definition.Collider, Position, EntityType::Weapon, Layers);
        MonsterEntity* const closest = _hittables.GetClosestHittable(Position);
        // The null test guards IsPushedBy. Without a monster either hit will do, as it is not
        // used.
        const HitData& strike
            = closest && IsPushedBy(*closest) ? Definition.HitDataWithoutStatusEffect : Definition.DamageData;
        if (closest && closest->TryHit(*this, strike, &Random())) {
            View().Attack();
            // Attacking and Idle both count as landed, so a rock that hits nothing becomes an
            // obstacle too.
            State = WeaponStateType::Attacking;
        } else {
            RemoveMainTarget();
            View().Idle();
            State = WeaponStateType::Idle;
        }
        // Changed last, because the search above must use the layers of the flight.
        Layers = CollisionLayers::Ground;
    }

    void LieInTheWay()
    {
        // The hit is tried again on each tick of contact, but it carries only the status effect.
        for (MonsterEntity* monster : _hittables.Hittables()) {
            if (!IsPushedBy(*monster))
                monster->TryHit(*this, Definition.OnlyStatusEffectHitData, &Random());
        }
        // Runs from the tick after the landing, so the flight takes nothing from the lifetime.
        _obstacleLifetimeTicker.Tick();
    }

    /// Some rocks apply their status effect only to monsters that can't push them.
    bool IsPushedBy(const MonsterEntity& monster) const
    {
        // With the option off this is false for every monster, so all of them get the status
        // effect.
        return Definition.Config.ApplyStatusEffectOnlyToSmallerEnemies
            && monster.CouldMoveObstacleOnCollision(Definition.Config.ObstacleDrag);
    }

    void Ground()
    {
        View().Ground();
        Done = true;
    }

    Ticker _obstacleLifetimeTicker;
    HittablesTracker _hittables;
    Fix _maxTravelDistance;
};

} // namespace

std::unique_ptr<WeaponEntity> RockLikeWeaponDefinition::CreateWeapon(const WeaponSpawn& spawn)
{
    return std::make_unique<RockLikeWeaponEntity>(spawn, *this);
}

} // namespace GameLogic
