/*
 * Moves a blade on a circle around its starting position and hits the monsters it touches.
 * MoveTick advances the angle and, if configured, the phase of the radius, and SetPhase turns both
 * into a position. OnCollision gathers monsters for the hit in Tick.
 */
#include "GameLogic/Battle/Simulation/WeaponEntity.h"
#include "GameLogic/Weapons/SawbladeLikeWeapon.h"

namespace GameLogic {

namespace {

/// Circles around its tower until the tower is removed, at a fixed radius or between two.
class SawbladeLikeWeaponEntity final : public TouchingWeaponEntityOf<SawbladeLikeWeaponDefinition> {
public:
    SawbladeLikeWeaponEntity(const WeaponSpawn& spawn, SawbladeLikeWeaponDefinition& definition)
        : TouchingWeaponEntityOf(spawn, definition, WeaponStateType::Flying)
    {
        // Must come before the next line, which starts the blade at the outer radius.
        UpdateRange();
        _radius = _maxRange;
    }

    // A blade follows no target, so the base's Init is left out on purpose.
    void Init(MonsterEntity*) override { }

    /// The blades of a tower are spread evenly.
    void SetupAsActiveSibling(int index, int count) override
    {
        // With 3 blades, index 1 starts at a third of a turn and index 2 at two thirds.
        _angle = Fix::Pi2 / count * index;
        SetPhase();
    }

    void MoveTick() override
    {
        // A period of 60 ticks gives 6 degrees per tick. The remainder keeps the angle within one
        // turn.
        _angle = (_angle + Fix::Pi2 / Definition.AngularPeriod) % Fix::Pi2;
        if (const int period = Definition.Config.LinearPeriod; period != 0) {
            _linearMovePhase = (_linearMovePhase + Fix::Pi2 / period) % Fix::Pi2;
            // Maps the sine from -1..1 to 0..1. The radius is halfway at phase 0, smallest after a
            // quarter of the period and largest after three quarters.
            _radius = Fix::Lerp(_maxRange, _minRange, (Fix::Sin(_linearMovePhase) + 1) / 2);
        }
        SetPhase();
    }

    // The displacement is ignored, so a collision can't push the blade off its circle.
    void OnCollision(ICollidable& other, FixVector2) override { _hittables.TryAddHittable(other); }

    void Tick() override
    {
        if (HitEverybody(_hittables, Definition.DamageData))
            View().Attack();
        TouchingWeaponEntityOf::Tick();
    }

    void Merge() override
    {
        TouchingWeaponEntityOf::Merge();
        // A fixed radius does not change.
        UpdateRange();
    }

private:
    void UpdateRange()
    {
        // Takes off half the size so that the blade's rim, not its centre, reaches the range: a
        // range of 5 and a size of 2 give 4.
        _maxRange = Definition.ParentRange() - Definition.Size / 2;
        _minRange = _maxRange * Definition.Config.LinearMoveMultiplier;
    }

    void SetPhase() { MoveOnCircle(StartingPosition, _radius, _angle); }

    HittablesTracker _hittables;
    Fix _angle;
    Fix _linearMovePhase;
    Fix _radius;
    Fix _minRange;
    Fix _maxRange;
};

} // namespace

std::unique_ptr<WeaponEntity> SawbladeLikeWeaponDefinition::CreateWeapon(const WeaponSpawn& spawn)
{
    return std::make_unique<SawbladeLikeWeaponEntity>(spawn, *this);
}

} // namespace GameLogic
