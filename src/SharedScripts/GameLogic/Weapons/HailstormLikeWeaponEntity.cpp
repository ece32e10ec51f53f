#include "GameLogic/Battle/Simulation/WeaponEntity.h"
#include "GameLogic/Weapons/HailstormLikeWeapon.h"

namespace GameLogic {

namespace {

/// Comes down somewhere near its tower and hits everybody there for a while.
class HailstormLikeWeaponEntity final : public WeaponEntityOf<HailstormLikeWeaponDefinition> {
public:
    HailstormLikeWeaponEntity(const WeaponSpawn& spawn, HailstormLikeWeaponDefinition& definition)
        : WeaponEntityOf(spawn, definition, WeaponStateType::Attacking),
          _collider(CollisionTracker().CreateCollider(*this, definition.WeaponCollider)),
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
            for (MonsterEntity* monster : _hittables.Hittables())
                monster->TryHit(*this, Definition.DamageData, &Random());
            _hittables.Clear();
            _attackingTicker.Tick();
        } else {
            _idleTicker.Tick();
        }
        WeaponEntityOf::Tick();
    }

    void Merge() override
    {
        WeaponEntityOf::Merge();
        _collider.Reconfigure(Definition.WeaponCollider);
    }

private:
    void Idle()
    {
        State = WeaponStateType::Idle;
        View().Idle();
    }

    EntityCollider& _collider;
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
