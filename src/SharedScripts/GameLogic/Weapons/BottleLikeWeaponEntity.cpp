/*
 * Simulates a weapon that flies to the point where it should meet its target and then launches
 * further weapons from there. Init has to run before the first tick, since it sets the velocity
 * and the distance that ends the flight. After landing, the ticker drives the launches through its
 * callback, and the entity ends once the ticker is done.
 */
#include "GameLogic/Battle/Simulation/WeaponEntity.h"
#include "GameLogic/Weapons/BottleLikeWeapon.h"

namespace GameLogic {

namespace {

/// Can't be touched in flight. Launches its weapons one by one where it lands.
class BottleLikeWeaponEntity final : public WeaponEntityOf<BottleLikeWeaponDefinition> {
public:
    BottleLikeWeaponEntity(const WeaponSpawn& spawn, BottleLikeWeaponDefinition& definition)
        : WeaponEntityOf(spawn, definition, WeaponStateType::Flying),
          _spawnTicker(definition.Config.SpawnInterval, [this] { return SpawnWeapon(); })
    {
    }

    void Init(MonsterEntity* target) override
    {
        WeaponEntityOf::Init(target);
        // This is also the divisor for the velocity, so it must be above zero.
        const int ticks = Definition.Config.TicksToTargetPosition;
        const FixVector2 aim = FlyToMeet(*target, ticks);
        _maxTravelDistance = FixVector2::DistanceExpensive(StartingPosition, aim);
        // Rounded, unlike that of other weapons.
        Velocity = (aim - Position) / ticks;
    }

    void Tick() override
    {
        if (State == WeaponStateType::Attacking) {
            _spawnTicker.Tick();
            if (_spawnTicker.Done()) {
                View().Ground();
                Done = true;
            }
        } else if (IsBeyond(Position + Velocity, _maxTravelDistance)) {
            // It stops before a step that would go too far. With steps of 2.5 and a distance of
            // 10, the step from 10 to 12.5 is not made.
            Velocity = FixVector2::Zero;
            View().Attack();
            State = WeaponStateType::Attacking;
        } else {
            return;
        }
        WeaponEntityOf::Tick();
    }

private:
    bool SpawnWeapon()
    {
        // Only the first weapon gets the target.
        EntitySimulation().CreateWeaponEntity(*Definition.SpawningWeaponDefinition, Suid, Position, MainTarget());
        RemoveMainTarget();
        ++_totalWeaponsSpawned;
        _spawnTicker.Reset();
        // The count is raised before this comparison, so even a total of 0 launches one weapon.
        return _totalWeaponsSpawned >= Definition.Config.TotalWeapons;
    }

    Ticker _spawnTicker;
    Fix _maxTravelDistance;
    int _totalWeaponsSpawned = 0;
};

} // namespace

std::unique_ptr<WeaponEntity> BottleLikeWeaponDefinition::CreateWeapon(const WeaponSpawn& spawn)
{
    return std::make_unique<BottleLikeWeaponEntity>(spawn, *this);
}

} // namespace GameLogic
