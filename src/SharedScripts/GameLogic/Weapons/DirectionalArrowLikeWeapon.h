#pragma once

#include "GameLogic/Weapons/HittingWeaponDefinition.h"

namespace GameLogic {

DEFINE_ENUM(Direction, Up, Down, Left, Right);

/// An arrow that flies in one direction only.
class DirectionalArrowLikeWeaponConfiguration final : public WeaponConfigurationOf<WeaponType::DirectionalArrowLike>,
                                                      public WeaponHitConfiguration {
public:
    GameLogic::Direction Direction {};
    int TicksToMaxRange = 0;
    /// The full angle around the direction in which it finds targets.
    int AngleDegrees = 0;

    static JsonInfo GetJsonInfo();
};

class DirectionalArrowLikeWeaponDefinition final
    : public HittingWeaponDefinitionOf<DirectionalArrowLikeWeaponConfiguration> {
public:
    using HittingWeaponDefinitionOf::HittingWeaponDefinitionOf;

    bool CanSpawn(FixVector2 towerPosition, const MonsterEntity& target, int delayTicks) const override;

    std::unique_ptr<WeaponEntity> CreateWeapon(const WeaponSpawn& spawn) override;
};

} // namespace GameLogic
