#pragma once

#include "GameLogic/Weapons/HittingWeaponDefinition.h"

namespace GameLogic {

/// Rains down on an area.
class HailstormLikeWeaponConfiguration final : public WeaponConfigurationOf<WeaponType::HailstormLike>,
                                               public WeaponHitConfiguration {
public:
    IntMergeRankStat AttackingTicks;
    int PostAttackIdleTicks = 0;
    Ref<ColliderConfiguration> Collider;
    /// Between two hits on the same monster.
    int DamageIntervalTicks = 0;
    FixMergeRankStat SpawnRadius;
    GameLogic::PushType PushType {};

    void ValidateWithWeaponSpawningTower(
        const LogicConfiguration& logicConfig, const WeaponSpawningTowerConfiguration& towerConfig) const override;

    static const JsonInfo& GetJsonInfo();
};

class HailstormLikeWeaponDefinition final : public HittingWeaponDefinition {
public:
    const HailstormLikeWeaponConfiguration& Config;
    int AttackingTicks = 0;
    Fix SpawnRadius;
    ColliderConfiguration WeaponCollider;

    HailstormLikeWeaponDefinition(const HailstormLikeWeaponConfiguration& config, const WeaponOwner& owner);

    GameLogic::ShootingDurationType ShootingDurationType() const override
    {
        return GameLogic::ShootingDurationType::WhileActiveWeaponExists;
    }
    void CalculateLoadingAndShootingTicks(int fireRateTicks, int& loadingTicks, int& shootingTicks) const override;

    std::unique_ptr<WeaponEntity> CreateWeapon(const WeaponSpawn& spawn) override;

private:
    void RefreshValues() override;
};

} // namespace GameLogic
