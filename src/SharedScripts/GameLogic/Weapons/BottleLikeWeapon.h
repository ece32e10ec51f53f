#pragma once

#include "GameLogic/Weapons/WeaponDefinition.h"

namespace GameLogic {

/// Is thrown in an arc and launches other weapons where it breaks.
class BottleLikeWeaponConfiguration final : public CheckTargetInRangeWeaponConfigurationOf<WeaponType::BottleLike> {
public:
    WeaponConfigId SpawnedWeaponConfigId;
    int TotalWeapons = 0;
    /// Ticks between two of them.
    int SpawnInterval = 0;

    /// The weapon that it launches. It must be of a kind that does not move.
    const WeaponConfiguration& GetSpawnedWeapon(const LogicConfiguration& logicConfig) const;
    void Validate(const LogicConfiguration& logicConfig) const override { GetSpawnedWeapon(logicConfig); }

    static JsonInfo GetJsonInfo();
};

class BottleLikeWeaponDefinition final : public WeaponDefinition {
public:
    const BottleLikeWeaponConfiguration& Config;
    const std::unique_ptr<WeaponDefinition> SpawningWeaponDefinition;

    BottleLikeWeaponDefinition(const BottleLikeWeaponConfiguration& config, const WeaponOwner& owner);

    int BaseDamage() const override { return SpawningWeaponDefinition->BaseDamage(); }
    int GetMarkingDamage(const MonsterEntity&) const override { return BaseDamage(); }
    void Merge() override;

    std::unique_ptr<WeaponEntity> CreateWeapon(const WeaponSpawn& spawn) override;

private:
    void RefreshValues() override { }
};

} // namespace GameLogic
