/*
 * Implements a boomerang that flies one full circle and is then removed. Init lays the circle
 * through the starting position and the expected position of the target, MoveTick advances the
 * angle, and Tick hits what OnCollision has collected.
 */
#include "GameLogic/Battle/Simulation/WeaponEntity.h"
#include "GameLogic/Weapons/BoomerangLikeWeapon.h"

namespace GameLogic {

namespace {

/// Flies in a circle through the expected position of its target and back to its tower.
class BoomerangLikeWeaponEntity final : public TouchingWeaponEntityOf<BoomerangLikeWeaponDefinition> {
public:
    BoomerangLikeWeaponEntity(const WeaponSpawn& spawn, BoomerangLikeWeaponDefinition& definition)
        : TouchingWeaponEntityOf(spawn, definition, WeaponStateType::Flying),
          _roundTicks(2 * definition.Config.TicksToTargetPosition),
          _flyingTicker(_roundTicks, [this] { Remove(); })
    {
    }

    void Init(MonsterEntity* target) override
    {
        TouchingWeaponEntityOf::Init(target);
        View().UpdateTarget(target->Suid);
        // Half a round takes exactly this many ticks, so the boomerang is at the far side when the
        // target is expected there.
        const FixVector2 aim = target->EstimatedFuturePosition(Definition.Config.TicksToTargetPosition);
        // The way to the aim is the diameter: from (0, 0) to (8, 0) the center is (4, 0) and the
        // radius 4.
        _orbitOrigin = StartingPosition + (aim - StartingPosition) / Fix::Two;
        _orbitRadius = FixVector2::DistanceExpensive(StartingPosition, aim) / 2;
        _angle = FixVector2::Angle(_orbitOrigin, StartingPosition);
        View().UpdateTargetPosition(aim);
    }

    void MoveTick() override
    {
        // With 30 ticks to the target a round has 60, so each step turns by 6 degrees.
        _angle = (_angle + Fix::Pi2 / _roundTicks) % Fix::Pi2;
        MoveOnCircle(_orbitOrigin, _orbitRadius, _angle);
    }

    void OnCollision(ICollidable& other, FixVector2) override { _hittables.TryAddHittable(other); }

    void Tick() override
    {
        _flyingTicker.Tick();
        HitEverybody(_hittables, Definition.DamageData);
        TouchingWeaponEntityOf::Tick();
    }

private:
    // Has to be declared before the ticker, which is initialized with it.
    const int _roundTicks;
    Ticker _flyingTicker;
    HittablesTracker _hittables;
    FixVector2 _orbitOrigin;
    Fix _orbitRadius;
    Fix _angle;
};

} // namespace

std::unique_ptr<WeaponEntity> BoomerangLikeWeaponDefinition::CreateWeapon(const WeaponSpawn& spawn)
{
    return std::make_unique<BoomerangLikeWeaponEntity>(spawn, *this);
}

} // namespace GameLogic
