/*
 * Declares the configuration and the definition of the boomerang weapon, which add no values of
 * their own to their bases, only the JSON description and the creation of the entity.
 */
#pragma once

#include "GameLogic/Weapons/HittingWeaponDefinition.h"

namespace GameLogic {

/// Flies out and comes back.
class BoomerangLikeWeaponConfiguration final
    : public CheckTargetInRangeWeaponConfigurationOf<WeaponType::BoomerangLike>,
      public WeaponRepeatedHitConfiguration {
public:
    static JsonInfo GetJsonInfo();
};

class BoomerangLikeWeaponDefinition final : public HittingWeaponDefinitionOf<BoomerangLikeWeaponConfiguration> {
public:
    using HittingWeaponDefinitionOf::HittingWeaponDefinitionOf;

    std::unique_ptr<WeaponEntity> CreateWeapon(const WeaponSpawn& spawn) override;
};

} // namespace GameLogic
