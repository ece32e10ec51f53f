#pragma once

#include "GameLogic/Weapons/HittingWeaponDefinition.h"

namespace GameLogic {

/// Is thrown in an arc and bursts where it lands.
class TomatoLikeWeaponConfiguration final : public CheckTargetInRangeWeaponConfigurationOf<WeaponType::TomatoLike>,
                                            public WeaponHitConfiguration {
public:
    /// The part of the damage that is lost at the edge.
    Fix MinimumDamageReduction;

    static JsonInfo GetJsonInfo();
};

class TomatoLikeWeaponDefinition final : public HittingWeaponDefinitionOf<TomatoLikeWeaponConfiguration> {
public:
    /// The hit at the edge of the burst.
    std::optional<HitData> MinimumDamageData;

    using HittingWeaponDefinitionOf::HittingWeaponDefinitionOf;

    std::unique_ptr<WeaponEntity> CreateWeapon(const WeaponSpawn& spawn) override;

private:
    void RefreshValues() override;
};

} // namespace GameLogic
