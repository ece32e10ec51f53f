/*
 * Builds a small LogicConfiguration in memory for battle tests. The constructor creates the
 * containers first and then fills them, partly through the same helpers that tests call later.
 * Monsters, weapons and towers are stored in their tables by id and also returned, so a test can
 * go on changing the stored object. A weapon has to be added before the tower that shoots it,
 * because the tower takes over its id and is initialized at once.
 */
#pragma once

#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/BattlefieldConfiguration.h"
#include "GameLogic/Battle/DamageTypeConfiguration.h"
#include "GameLogic/Battle/TargetingConfiguration.h"
#include "GameLogic/Cards/CardLevelUpConfiguration.h"
#include "GameLogic/Monsters/MonsterDefinition.h"
#include "GameLogic/ProgressionConfiguration.h"
#include "GameLogic/Towers/TowerPropertyConfiguration.h"
#include "GameLogic/Towers/WeaponSpawningTowerDefinition.h"
#include "GameLogic/Weapons/WeaponConfiguration.h"

#include <gtest/gtest.h>

namespace GameLogic {

/// A configuration with the records that every battle needs. Tests add their own. "Simulation/BattlePlayer.h" plays
/// whole battles.
class BattleFixture : public testing::Test {
protected:
    BattleFixture()
    {
        // Battle() and AddLevelIncrease dereference what these first lines create, so they must
        // stay in front.
        Config->Battle = New<BattleConfiguration>();
        Config->Battle->DamageTypeConfiguration = New<DamageTypeConfiguration>();
        Config->Progression = New<ProgressionConfiguration>();
        Config->Progression->CardLevelUp = New<CardLevelUpConfiguration>();
        for (const EnumInfo::Member& member : EnumInfoOf(MonsterCategory()).Members())
            AddCategory(MonsterCategory(member.Value));
        // Level 1 keeps the damage and level 2 multiplies it by 1.5. AddTower refers to this id.
        AddLevelIncrease("damage", StatType::Damage, {Fix::One, Fix::Ratio10(15)});
        Battle().MaxTowerMergeRank = 4;
        AddRange("range_average", 3);
        const auto targeting = New<TargetingTowerPropertyConfiguration>();
        targeting->TargetingConfigId = TargetingConfigId("nearest");
        Battle().TowerProperties.Add(TowerPropertyConfigId("targeting_default"), targeting);
        Battle().TargetingConfigurations.Add(targeting->TargetingConfigId, New<TargetingConfiguration>());
    }

    BattleConfiguration& Battle() { return *Config->Battle; }

    /// A monster of 100 health that comes in groups of 3, in levels and in decks.
    Ref<PathingMonsterConfiguration> AddMonster(
        const std::string& id, MonsterCategory category = MonsterCategory::Regular)
    {
        const auto monster = New<PathingMonsterConfiguration>();
        monster->Id = MonsterConfigId(id);
        monster->PathingSpeed = Fix::Ratio10(2);
        monster->PveDetails = New<MonsterDetailsConfiguration>();
        monster->PveDetails->Health = 100;
        monster->PveDetails->Amount = 3;
        monster->PveDetails->Category = category;
        monster->PveDetails->Formation = New<MonsterGroupFormation>();
        monster->PveDetails->Formation->Width = 1;
        // Both details are one object, so a change through PveDetails shows in PvpDetails too.
        // Setting PvpDetails to null, as some tests do, leaves PveDetails as it is.
        monster->PvpDetails = monster->PveDetails;
        Battle().Monsters.Add(monster->Id, monster);
        return monster;
    }

    TowerPropertyConfigId AddRange(const std::string& id, int range)
    {
        const auto property = New<RangeTowerPropertyConfiguration>();
        property->Range = Fix::FromInt(range);
        // Set, not Add, so that a test can give a new range to an id that is there already, such
        // as range_average.
        Battle().TowerProperties.Set(TowerPropertyConfigId(id), property);
        return TowerPropertyConfigId(id);
    }

    // A single value holds for every merge rank, since there is no step to go on with.
    static IntMergeRankStat Stat(std::initializer_list<int> values) { return {List<int>(values)}; }

    template <typename Weapon> Ref<Weapon> AddWeapon(const std::string& id)
    {
        // Only the id is set; the test fills in what else its weapon needs.
        const auto weapon = New<Weapon>();
        weapon->Id = WeaponConfigId(id);
        Battle().Weapons.Add(weapon->Id, weapon);
        return weapon;
    }

    /// A tower of range 3 that shoots every 10 ticks, with a weapon that is there already.
    template <typename Tower = ReactiveWeaponSpawningTowerConfiguration>
    Ref<Tower> AddTower(const std::string& id, const WeaponConfiguration& weapon)
    {
        const auto tower = New<Tower>();
        tower->Id = TowerConfigId(id);
        tower->WeaponId = weapon.Id;
        tower->FireRateTicks = Stat({10});
        tower->WeaponsPerShot = Stat({1});
        tower->LevelStatIncreases = {LevelStatIncreaseConfigId("damage")};
        Battle().Towers.Add(tower->Id, tower);
        // Init runs once the fields are set and the tower is in the table. It does not see what a
        // test changes afterwards.
        tower->Init(*Config);
        return tower;
    }

    // The tower must be one that gives a WeaponSpawningTowerDefinition, as the result is cast to
    // it.
    Ref<WeaponSpawningTowerDefinition> Define(const TowerConfiguration& tower, int level = 1, int rank = 0)
    {
        return tower.ToDefinition(level, Config, rank).As<WeaponSpawningTowerDefinition>();
    }

    /// Adds an increase of a stat by card levels, from level 1 on.
    void AddLevelIncrease(const std::string& id, StatType stat, List<Fix> factors)
    {
        const auto increase = New<LevelStatIncreaseConfiguration>();
        increase->Id = LevelStatIncreaseConfigId(id);
        increase->StatType = stat;
        increase->LevelFactors = std::move(factors);
        Config->Progression->CardLevelUp->LevelStatIncreaseConfigurations.Add(increase->Id, increase);
    }

    static MonsterGroupConfiguration MakeGroup(const std::string& monsterId, Fix amountMultiplier = Fix::One)
    {
        MonsterGroupConfiguration group;
        group.MonsterId = MonsterConfigId(monsterId);
        group.MonsterHealthMultiplier = Fix::One;
        group.MonsterAmountMultiplier = amountMultiplier;
        group.Level = 1;
        return group;
    }

    // gtest makes a new fixture for each test, so changes to the configuration stay within one
    // test. The constant Ref fixes which object it is, not what is in it.
    const Ref<LogicConfiguration> Config = New<LogicConfiguration>();

private:
    void AddCategory(MonsterCategory id)
    {
        // The categories get equal values; a test that needs a difference has to change the
        // record.
        const auto category = New<MonsterCategoryConfiguration>();
        category->Category = id;
        category->Size = Fix::One;
        category->Mass = Fix::One;
        category->CastleDamage = 1;
        category->EnergyShares = Fix::Two;
        category->PushbackMultiplier = Fix::One;
        Battle().MonsterCategoryConfigurations.Add(id, category);
    }
};

} // namespace GameLogic
