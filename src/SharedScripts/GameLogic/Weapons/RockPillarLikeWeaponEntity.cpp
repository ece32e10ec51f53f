#include "GameLogic/Battle/Simulation/WeaponEntity.h"
#include "GameLogic/Weapons/RockPillarLikeWeapon.h"

namespace GameLogic {

namespace {

/// Hits everybody around it for a while, and its target most.
class RockPillarLikeWeaponEntity final : public WeaponEntityOf<RockPillarLikeWeaponDefinition> {
public:
    RockPillarLikeWeaponEntity(const WeaponSpawn& spawn, RockPillarLikeWeaponDefinition& definition)
        : WeaponEntityOf(spawn, definition, WeaponStateType::Attacking),
          _collider(CollisionTracker().CreateCollider(*this, definition.WeaponCollider)),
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
        WeaponEntityOf::Tick();
    }

    void Merge() override
    {
        WeaponEntityOf::Merge();
        _collider.Reconfigure(Definition.WeaponCollider);
    }

private:
    int GetMarkingDamage(const MonsterEntity& target) const override
    {
        return WeaponEntity::GetMarkingDamage(target, Definition.DamageData);
    }

    EntityCollider& _collider;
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
