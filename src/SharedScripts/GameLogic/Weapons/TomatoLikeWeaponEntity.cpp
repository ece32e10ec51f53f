/*
 * Flies to the point where it should meet its target and bursts there once. Tick does nothing
 * until the landing, then gathers the monsters around, hits them and ends the weapon.
 */
#include "GameLogic/Battle/Simulation/WeaponEntity.h"
#include "GameLogic/Weapons/TomatoLikeWeapon.h"

namespace GameLogic {

namespace {

/// Can't be touched in flight. Hits all monsters where it lands, its target hardest.
class TomatoLikeWeaponEntity final : public WeaponEntityOf<TomatoLikeWeaponDefinition> {
public:
    TomatoLikeWeaponEntity(const WeaponSpawn& spawn, TomatoLikeWeaponDefinition& definition)
        : WeaponEntityOf(spawn, definition, WeaponStateType::Flying)
    {
    }

    void Init(MonsterEntity* target) override
    {
        WeaponEntityOf::Init(target);
        const FixVector2 aim = FlyToMeet(*target, Definition.Config.TicksToTargetPosition);
        // The burst happens at the meeting point even if the target has turned elsewhere by then.
        _maxTravelDistance = FixVector2::DistanceExpensive(StartingPosition, aim);
    }

    void Tick() override
    {
        // Bursts before the step that would pass the aim: with a speed of 4 and a distance of 10
        // that is at 8, as the next step would reach 12. The base's Tick is skipped during the
        // flight.
        if (!IsBeyond(Position + Velocity, _maxTravelDistance))
            return;
        HittablesTracker& found = EntitySimulation().FoundHittables;
        // The tracker is shared across the simulation and may still hold the finds of another
        // weapon.
        found.Clear();
        found.TryAddHittables(CollisionTracker(), Definition.Collider, Position, EntityType::Weapon, Layers);
        if (WeaponHelper::DoSplashHitWithFalloff(*this, Position, found, MainTarget(), Definition.DamageData,
                Definition.MinimumDamageData, Definition.Size, Random()))
            View().Hit();
        else
            View().Ground();
        // Set whether or not a monster was hit, so there is only one burst.
        Done = true;
        WeaponEntityOf::Tick();
    }

private:
    Fix _maxTravelDistance;
};

} // namespace

std::unique_ptr<WeaponEntity> TomatoLikeWeaponDefinition::CreateWeapon(const WeaponSpawn& spawn)
{
    return std::make_unique<TomatoLikeWeaponEntity>(spawn, *this);
}

} // namespace GameLogic
