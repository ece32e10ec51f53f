#include "GameLogic/Weapons/AttackThenIdleWeaponEntity.h"
#include "GameLogic/Weapons/HailstormLikeWeapon.h"

namespace GameLogic {

namespace {

/// Hits all monsters in an area at a random point near its tower, for some time.
class HailstormLikeWeaponEntity final : public AttackThenIdleWeaponEntityOf<HailstormLikeWeaponDefinition> {
public:
    using AttackThenIdleWeaponEntityOf::AttackThenIdleWeaponEntityOf;

    void Init(MonsterEntity*) override
    {
        Position = StartingPosition + FixVector2::RandomPointInsideUnitSphere(Random()) * Definition.SpawnRadius;
    }

private:
    void Attack(HittablesTracker& touching) override { HitEverybody(touching, Definition.DamageData); }
    void Idle() override
    {
        AttackThenIdleWeaponEntityOf::Idle();
        View().Idle();
    }
};

} // namespace

std::unique_ptr<WeaponEntity> HailstormLikeWeaponDefinition::CreateWeapon(const WeaponSpawn& spawn)
{
    return std::make_unique<HailstormLikeWeaponEntity>(spawn, *this);
}

} // namespace GameLogic
