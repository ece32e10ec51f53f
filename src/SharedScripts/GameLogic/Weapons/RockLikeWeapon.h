/*
 * Describes a rock by its configuration and by a definition that prepares its hits and its
 * obstacle shape for the entity. RefreshValues fills these, so it must have run before a rock
 * lands.
 */
#pragma once

#include "GameLogic/Weapons/HittingWeaponDefinition.h"

namespace GameLogic {

/// Is thrown onto the path and stays there as an obstacle.
class RockLikeWeaponConfiguration final : public CheckTargetInRangeWeaponConfigurationOf<WeaponType::RockLike>,
                                          public WeaponHitConfiguration {
public:
    int ObstacleLifetimeTicks = 0;
    Ref<ColliderConfiguration> Collider;
    // When set, monsters that can move the rock are spared its status effect, both on landing and
    // on later contact.
    bool ApplyStatusEffectOnlyToSmallerEnemies = false;
    // Also decides which monsters count as able to push the rock.
    Fix ObstacleDrag;
    Fix ObstacleMass;

    static JsonInfo GetJsonInfo();
};

class RockLikeWeaponDefinition final : public HittingWeaponDefinitionOf<RockLikeWeaponConfiguration> {
public:
    // Fixed at construction, whereas the members below are set by RefreshValues.
    const int ObstacleLifetimeTicks = Config.ObstacleLifetimeTicks + GetIntStatLevelIncrease(StatType::Lifetime);
    HitData HitDataWithoutStatusEffect;
    HitData OnlyStatusEffectHitData;
    ColliderConfiguration ObstacleCollider;

    using HittingWeaponDefinitionOf::HittingWeaponDefinitionOf;

    std::unique_ptr<WeaponEntity> CreateWeapon(const WeaponSpawn& spawn) override;

private:
    void RefreshValues() override;
};

} // namespace GameLogic
