#pragma once

#include "GameLogic/Weapons/HittingWeaponDefinition.h"

namespace GameLogic {

/// Rises from the ground under a monster.
class RockPillarLikeWeaponConfiguration final : public WeaponConfigurationOf<WeaponType::RockPillarLike>,
                                                public WeaponHitConfiguration {
public:
    IntMergeRankStat AttackingTicks;
    int PostAttackIdleTicks = 0;
    Ref<ColliderConfiguration> Collider;
    /// The part of the damage that is missing at the edge.
    Fix MinimumDamageReduction;
    /// Between two hits on the same monster.
    int DamageIntervalTicks = 0;
    GameLogic::PushType PushType {};

    void ValidateWithWeaponSpawningTower(
        const LogicConfiguration& logicConfig, const WeaponSpawningTowerConfiguration& towerConfig) const override;

    static const JsonInfo& GetJsonInfo();
};

class RockPillarLikeWeaponDefinition final : public HittingWeaponDefinition {
public:
    const RockPillarLikeWeaponConfiguration& Config;
    /// For who stands at the edge of it.
    std::optional<HitData> MinimumDamageData;
    int AttackingTicks = 0;
    ColliderConfiguration WeaponCollider;

    RockPillarLikeWeaponDefinition(const RockPillarLikeWeaponConfiguration& config, const WeaponOwner& owner);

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
