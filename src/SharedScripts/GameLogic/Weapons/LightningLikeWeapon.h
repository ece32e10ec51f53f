#pragma once

#include "GameLogic/Weapons/HittingWeaponDefinition.h"

namespace GameLogic {

/// Strikes a monster and jumps to others.
class LightningLikeWeaponConfiguration final
    : public CheckTargetInRangeWeaponConfigurationOf<WeaponType::LightningLike>,
      public WeaponHitConfiguration {
public:
    /// The chance of each jump; the last entry holds for all further ones.
    List<Fix> JumpChances;
    int JumpDelayTicks = 0;
    Fix JumpRange;

    static JsonInfo GetJsonInfo();
};

class LightningLikeWeaponDefinition final : public HittingWeaponDefinitionOf<LightningLikeWeaponConfiguration> {
public:
    const int JumpCount = Config.JumpChances.Count() + GetIntStatLevelIncrease(StatType::JumpNumber);
    const CircleColliderConfiguration RangeTriggerCollider {true, Config.JumpRange};

    using HittingWeaponDefinitionOf::HittingWeaponDefinitionOf;

    bool IsInstantaneous() const { return Config.TicksToTargetPosition == 0; }
    Fix GetJumpChance(int jump) const;

    std::unique_ptr<WeaponEntity> CreateWeapon(const WeaponSpawn& spawn) override;

private:
    const Fix _jumpChanceIncrease = GetFixStatLevelIncrease(StatType::JumpChance);
};

} // namespace GameLogic
