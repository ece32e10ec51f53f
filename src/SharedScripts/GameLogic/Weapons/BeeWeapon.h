#pragma once

#include "GameLogic/Weapons/HittingWeaponDefinition.h"

namespace GameLogic {

/// Flies around near its tower and attacks monsters that come close.
class BeeWeaponConfiguration final : public WeaponConfigurationOf<WeaponType::Bee>, public WeaponHitConfiguration {
public:
    Fix NormalSpeed;
    Fix AttackingSpeed;
    int RandomDestinationTicks = 0;
    int TicksAllowedOutOfRange = 0;

    static JsonInfo GetJsonInfo();
};

class BeeWeaponDefinition final : public HittingWeaponDefinitionOf<BeeWeaponConfiguration> {
public:
    using HittingWeaponDefinitionOf::HittingWeaponDefinitionOf;

    std::unique_ptr<WeaponEntity> CreateWeapon(const WeaponSpawn& spawn) override;
};

} // namespace GameLogic
