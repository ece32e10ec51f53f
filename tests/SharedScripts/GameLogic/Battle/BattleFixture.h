#pragma once

#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/BattlefieldConfiguration.h"
#include "GameLogic/Battle/DamageTypeConfiguration.h"
#include "GameLogic/Cards/CardLevelUpConfiguration.h"
#include "GameLogic/Monsters/MonsterDefinition.h"
#include "GameLogic/ProgressionConfiguration.h"

#include <gtest/gtest.h>

namespace GameLogic {

/// A configuration with what every battle needs, for tests to add their own records to.
class BattleFixture : public testing::Test {
protected:
    BattleFixture()
    {
        Config->Battle = New<BattleConfiguration>();
        Config->Battle->DamageTypeConfiguration = New<DamageTypeConfiguration>();
        Config->Progression = New<ProgressionConfiguration>();
        Config->Progression->CardLevelUp = New<CardLevelUpConfiguration>();
        for (const EnumInfo::Member& member : EnumInfoOf(MonsterCategory()).Members())
            AddCategory(MonsterCategory(member.Value));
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
        monster->PvpDetails = monster->PveDetails;
        Battle().Monsters.Add(monster->Id, monster);
        return monster;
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

    const Ref<LogicConfiguration> Config = New<LogicConfiguration>();

private:
    void AddCategory(MonsterCategory id)
    {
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
