/*
 * Derives a wave's monster count and energy shares from its groups, scatters monsters within their
 * rows and describes waves, groups and formations for JSON. Init stores the derived values in the
 * wave, and GetWavesMonstersCount adds up the stored counts, so each wave must be initialized
 * first. GetWavesMonsterIds reads the groups directly and works without Init.
 */
#include "GameLogic/Levels/MonsterWaveConfiguration.h"

#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Monsters/MonsterConfiguration.h"
#include "Support/GLH.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

FixVector2 MonsterGroupFormation::GetMonsterPositionOffset(IRandom& random) const
{
    if (!Scattered)
        return FixVector2::Zero;
    // Two statements fix the order of the draws. As arguments of one call they could be evaluated
    // in either order, and the same random sequence could give different offsets.
    const Fix x = Fix::RandomInclusive(random, -Fix::Half, Fix::Half);
    const Fix y = Fix::RandomInclusive(random, -Fix::Half, Fix::Half);
    // Fuller rows scatter less: with 4 monsters in a row, each coordinate moves by at most 1/8.
    return FixVector2(x, y) / MonstersPerRow();
}

void MonsterWaveConfiguration::Init(
    const LogicConfiguration& logicConfiguration, Fix monsterAmountMultiplier, bool isPvp)
{
    const BattleConfiguration& battle = *logicConfiguration.Battle;
    IsPvp = isPvp;
    // Starting from zero lets Init run again without counting monsters twice.
    MonstersCount = 0;
    EnergyShares = Fix::Zero;
    for (const auto& groups : GroupsByPath) {
        for (const MonsterGroupConfiguration& group : groups) {
            const MonsterConfiguration& monster = *battle.GetMonsterConfiguration(group.MonsterId);
            // The parameter is the multiplier from outside the wave, such as the level's. Group 2,
            // level 1.5 and wave 1 make 3, from which the monster derives its amount.
            const Fix multiplier = group.MonsterAmountMultiplier * monsterAmountMultiplier * MonsterAmountMultiplier;
            const int amount = monster.GetAmount(multiplier, isPvp);
            const MonsterCategory category = monster.RequireDetails(isPvp).Category;
            MonstersCount += amount;
            // Shares are per monster: 3 monsters of a category with 2 shares add 6.
            EnergyShares += GLH::Resolve(category, battle.MonsterCategoryConfigurations)->EnergyShares * amount;
        }
    }
}

int MonsterWaveConfiguration::GetWavesMonstersCount(const WaveList& waves)
{
    int count = 0;
    for (const auto& wave : waves)
        count += wave->MonstersCount;
    return count;
}

IndexedSet<MonsterConfigId> MonsterWaveConfiguration::GetWavesMonsterIds(const WaveList& waves)
{
    // A set, so a monster that appears in several groups or waves is listed once.
    IndexedSet<MonsterConfigId> ids;
    for (const auto& wave : waves) {
        for (const auto& groups : wave->GroupsByPath) {
            for (const MonsterGroupConfiguration& group : groups)
                ids.Add(group.MonsterId);
        }
    }
    return ids;
}

JsonInfo MonsterGroupFormation::GetJsonInfo()
{
    using Formation = MonsterGroupFormation;
    return Describe<Formation>("MonsterGroupFormation")
        .Member("width", &Formation::Width)
        .Member("scattered", &Formation::Scattered, Optional)
        .Member("sit", &Formation::SpawnIntervalSubTicks, Optional)
        .Member("ntc", &Formation::NavigateTowardsCenter, Optional);
}

JsonInfo MonsterGroupConfiguration::GetJsonInfo()
{
    using Group = MonsterGroupConfiguration;
    return Describe<Group>("MonsterGroupConfiguration")
        .Member("monsterId", &Group::MonsterId)
        .Member("monsterHealthMultiplier", &Group::MonsterHealthMultiplier)
        .Member("monsterAmountMultiplier", &Group::MonsterAmountMultiplier)
        .Member("level", &Group::Level)
        .Member("formation", &Group::Formation, Optional)
        .Member("dst", &Group::DelaySubTicks, Optional);
}

JsonInfo MonsterWaveConfiguration::GetJsonInfo()
{
    using Wave = MonsterWaveConfiguration;
    // The count, the energy shares and the PvP flag are left out because Init derives or sets
    // them.
    return Describe<Wave>("MonsterWaveConfiguration")
        .Member("groupsByPath", &Wave::GroupsByPath)
        .Member("monsterEnergyMultiplier", &Wave::MonsterEnergyMultiplier, Optional)
        .Member("monsterHealthMultiplier", &Wave::MonsterHealthMultiplier)
        .Member("monsterAmountMultiplier", &Wave::MonsterAmountMultiplier);
}

} // namespace GameLogic
