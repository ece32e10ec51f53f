#pragma once

#include "GameLogic/Battle/MergeRankStat.h"
#include "GameLogic/Cards/ICardConfiguration.h"
#include "GameLogic/Ids.h"
#include "Support/Ref.h"

namespace GameLogic {

class LogicConfiguration;
class TowerDefinition;
class WeaponConfiguration;
enum class WeaponType;

DEFINE_ENUM(TowerType, PassiveWeaponSpawning, ReactiveWeaponSpawning, ProactiveWeaponSpawning);

/// A tower card.
class TowerConfiguration : public ICardConfiguration {
public:
    TowerConfigId Id;
    /// The server time in seconds from which on players can get the card.
    int64_t CanBeReceivedDate = 0;
    List<TowerPropertyConfigId> Properties;
    List<LevelStatIncreaseConfigId> LevelStatIncreases;

    virtual ~TowerConfiguration() = default;
    virtual TowerType GetTowerType() const = 0;

    bool CanBeReceived(int64_t atTime) const { return atTime >= CanBeReceivedDate; }

    virtual void Init(const LogicConfiguration& logicConfig) = 0;
    virtual void Validate(const LogicConfiguration& logicConfig) const = 0;

    virtual Ref<TowerDefinition> ToDefinition(
        int level, const Ref<LogicConfiguration>& logicConfig, int mergeRankIndex) const = 0;

    static JsonInfo GetJsonInfo();
};

/// A tower that launches weapons, as all towers do.
class WeaponSpawningTowerConfiguration : public TowerConfiguration {
public:
    WeaponConfigId WeaponId;
    /// Ticks of one cycle of loading and shooting.
    IntMergeRankStat FireRateTicks;
    /// The most weapons on the field at once; 0 for no limit.
    IntMergeRankStat MaxActiveWeapons;
    /// The most weapons during the tower's life; 0 for no limit.
    IntMergeRankStat MaxLifetimeWeapons;
    IntMergeRankStat WeaponsPerShot;
    IntMergeRankStat CooldownTicks;
    IntMergeRankStat WeaponsPerBatchBeforeCooldown;

    /// Set by Init.
    Ref<GameLogic::WeaponConfiguration> WeaponConfiguration;

    void Init(const LogicConfiguration& logicConfig) override;
    void Validate(const LogicConfiguration& logicConfig) const override;

    Ref<TowerDefinition> ToDefinition(
        int level, const Ref<LogicConfiguration>& logicConfig, int mergeRankIndex) const override;

    virtual const List<WeaponType>& CompatibleWeapons() const = 0;

    static JsonInfo GetJsonInfo();
};

/// Keeps its weapons on the field, without a target.
class PassiveWeaponSpawningTowerConfiguration final : public WeaponSpawningTowerConfiguration {
public:
    TowerType GetTowerType() const override { return TowerType::PassiveWeaponSpawning; }
    const List<WeaponType>& CompatibleWeapons() const override;

    static JsonInfo GetJsonInfo();
};

/// Aims at a target and fires.
class ReactiveWeaponSpawningTowerConfiguration final : public WeaponSpawningTowerConfiguration {
public:
    TowerType GetTowerType() const override { return TowerType::ReactiveWeaponSpawning; }
    const List<WeaponType>& CompatibleWeapons() const override;

    static JsonInfo GetJsonInfo();
};

/// Launches its weapons without a target.
class ProactiveWeaponSpawningTowerConfiguration final : public WeaponSpawningTowerConfiguration {
public:
    TowerType GetTowerType() const override { return TowerType::ProactiveWeaponSpawning; }
    const List<WeaponType>& CompatibleWeapons() const override;

    static JsonInfo GetJsonInfo();
};

} // namespace GameLogic
