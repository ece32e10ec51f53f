#include "GameLogic/Battle/Simulation/WeaponEntity.h"
#include "GameLogic/Weapons/HailstormLikeWeapon.h"

namespace GameLogic {

namespace {

/// Comes down somewhere near its tower and hits everybody there for a while.
class HailstormLikeWeaponEntity final : public TouchingWeaponEntityOf<HailstormLikeWeaponDefinition> {
public:
    HailstormLikeWeaponEntity(const WeaponSpawn& spawn, HailstormLikeWeaponDefinition& definition)
        : TouchingWeaponEntityOf(spawn, definition, WeaponStateType::Attacking),
          _attackingTicker(definition.AttackingTicks, [this] { Idle(); }),
          _idleTicker(definition.Config.PostAttackIdleTicks, [this] { Remove(); })
    {
    }

    void Init(MonsterEntity*) override
    {
        Position = StartingPosition + FixVector2::RandomPointInsideUnitSphere(Random()) * Definition.SpawnRadius;
    }

    void OnCollision(ICollidable& other, FixVector2) override
    {
        if (State == WeaponStateType::Attacking)
            _hittables.TryAddHittable(other);
    }

    void Tick() override
    {
        if (State == WeaponStateType::Attacking) {
            HitEverybody(_hittables, Definition.DamageData);
            _attackingTicker.Tick();
        } else {
            _idleTicker.Tick();
        }
        TouchingWeaponEntityOf::Tick();
    }

private:
    void Idle()
    {
        State = WeaponStateType::Idle;
        View().Idle();
    }

    Ticker _attackingTicker;
    Ticker _idleTicker;
    HittablesTracker _hittables;
};

} // namespace

std::unique_ptr<WeaponEntity> HailstormLikeWeaponDefinition::CreateWeapon(const WeaponSpawn& spawn)
{
    return std::make_unique<HailstormLikeWeaponEntity>(spawn, *this);
}

} // namespace GameLogic
