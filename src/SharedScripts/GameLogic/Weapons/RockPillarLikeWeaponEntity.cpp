#include "GameLogic/Battle/Simulation/WeaponEntity.h"
#include "GameLogic/Weapons/RockPillarLikeWeapon.h"

namespace GameLogic {

namespace {

/// Hits everybody around it for a while, and its target most.
class RockPillarLikeWeaponEntity final : public TouchingWeaponEntityOf<RockPillarLikeWeaponDefinition> {
public:
    RockPillarLikeWeaponEntity(const WeaponSpawn& spawn, RockPillarLikeWeaponDefinition& definition)
        : TouchingWeaponEntityOf(spawn, definition, WeaponStateType::Attacking),
          _attackingTicker(definition.AttackingTicks, [this] { State = WeaponStateType::Idle; }),
          _expireTicker(definition.Config.PostAttackIdleTicks, [this] { Remove(); })
    {
    }

    void OnCollision(ICollidable& other, FixVector2) override
    {
        if (State == WeaponStateType::Attacking)
            _hittables.TryAddHittable(other);
    }

    void Tick() override
    {
        if (State == WeaponStateType::Attacking) {
            WeaponHelper::DoSplashHitWithFalloff(*this, Position, _hittables, MainTarget(), Definition.DamageData,
                Definition.MinimumDamageData, Definition.Size, Random());
            _attackingTicker.Tick();
        } else {
            _expireTicker.Tick();
        }
        TouchingWeaponEntityOf::Tick();
    }

private:
    Ticker _attackingTicker;
    Ticker _expireTicker;
    HittablesTracker _hittables;
};

} // namespace

std::unique_ptr<WeaponEntity> RockPillarLikeWeaponDefinition::CreateWeapon(const WeaponSpawn& spawn)
{
    return std::make_unique<RockPillarLikeWeaponEntity>(spawn, *this);
}

} // namespace GameLogic
