/*
 * Supplies the hit of a pillar, while the base class leads it through its attack and the idle time
 * that follows.
 */
#include "GameLogic/Weapons/AttackThenIdleWeaponEntity.h"
#include "GameLogic/Weapons/RockPillarLikeWeapon.h"

namespace GameLogic {

namespace {

/// Hits all monsters around it for some time, its target hardest.
class RockPillarLikeWeaponEntity final : public AttackThenIdleWeaponEntityOf<RockPillarLikeWeaponDefinition> {
public:
    using AttackThenIdleWeaponEntityOf::AttackThenIdleWeaponEntityOf;

private:
    void Attack(HittablesTracker& touching) override
    {
        // Passes the full hit and the one for the edge, between which the damage falls off. The
        // second is empty if the configuration has no reduction. The main target is passed
        // separately because it is hit hardest.
        WeaponHelper::DoSplashHitWithFalloff(*this, Position, touching, MainTarget(), Definition.DamageData,
            Definition.MinimumDamageData, Definition.Size, Random());
    }
};

} // namespace

std::unique_ptr<WeaponEntity> RockPillarLikeWeaponDefinition::CreateWeapon(const WeaponSpawn& spawn)
{
    return std::make_unique<RockPillarLikeWeaponEntity>(spawn, *this);
}

} // namespace GameLogic
