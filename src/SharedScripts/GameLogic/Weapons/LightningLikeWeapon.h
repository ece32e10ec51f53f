#pragma once

#include "GameLogic/Weapons/HittingWeaponDefinition.h"

namespace GameLogic {

/// Strikes a monster and jumps on to others.
class LightningLikeWeaponConfiguration final
    : public CheckTargetInRangeWeaponConfigurationOf<WeaponType::LightningLike>,
      public WeaponHitConfiguration {
public:
    /// The chance of each jump; the last one holds for all further jumps.
    List<Fix> JumpChances;
    int JumpDelayTicks = 0;
    Fix JumpRange;

    static const JsonInfo& GetJsonInfo();
};

class LightningLikeWeaponDefinition final : public HittingWeaponDefinition {
public:
    const LightningLikeWeaponConfiguration& Config;
    const int JumpCount;
    const CircleColliderConfiguration RangeTriggerCollider;
    CircleColliderConfiguration SizeCollider;

    LightningLikeWeaponDefinition(const LightningLikeWeaponConfiguration& config, const WeaponOwner& owner);

    bool IsInstantaneous() const { return Config.TicksToTargetPosition == 0; }
    Fix GetJumpChance(int jump) const;

    std::unique_ptr<WeaponEntity> CreateWeapon(const WeaponSpawn& spawn) override;

private:
    void RefreshValues() override;

    const Fix _jumpChanceIncrease;
};

} // namespace GameLogic
