/*
 * Describes the rules of the battles for JSON, checks them against the battle configuration and
 * answers lookups by trophies or by deck position. Validate, which Init calls, asserts the order
 * on which the tier search relies.
 */
#include "GameLogic/Pvp/PvpConfiguration.h"

#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Pvp/MonsterLootChestConfiguration.h"
#include "GameLogic/Rewards/RewardConfiguration.h"
#include "Support/GLH.h"

namespace GameLogic {

JsonInfo PvpTierConfiguration::GetJsonInfo()
{
    return Describe<PvpTierConfiguration>("PvpTierConfiguration")
        .Member("id", &PvpTierConfiguration::Id)
        .Member("minTrophies", &PvpTierConfiguration::MinTrophies)
        .Member("battleReward", &PvpTierConfiguration::BattleReward);
}

JsonInfo PvpConfiguration::GetJsonInfo()
{
    using Pvp = PvpConfiguration;
    return Describe<Pvp>("PvpConfiguration")
        .Member("enabled", &Pvp::Enabled)
        .Member("levelUnlocked", &Pvp::LevelUnlocked)
        .Member("battlefieldId", &Pvp::BattlefieldId)
        .Member("levelTheme", &Pvp::LevelTheme)
        .Member("rerollCost", &Pvp::RerollCost)
        .Member("waveSizes", &Pvp::WaveSizes)
        .Member("waveMonsterHealthMultiplier", &Pvp::WaveMonsterHealthMultiplier)
        .Member("maxHistoryResults", &Pvp::MaxHistoryResults)
        .Member("historyTTL", &Pvp::HistoryTTL)
        .Member("tiers", &Pvp::Tiers, MappedBy("id"))
        .Member("monsterLoot", &Pvp::MonsterLoot);
}

void PvpConfiguration::Validate(const LogicConfiguration& logicConfig) const
{
    // The waves together must use up the monster deck exactly: sizes 3 and 5 need a deck size of
    // 8.
    int cards = 0;
    for (const int size : WaveSizes)
        cards += size;
    GLH::Assert(cards == logicConfig.Battle->MonsterDeckSize);

    // Strictly ascending, so two tiers with the same minimum fail as well.
    for (int i = 1; i < Tiers.Count(); ++i)
        GLH::Assert(Tiers.Values()[i - 1]->MinTrophies < Tiers.Values()[i]->MinTrophies);
}

const Ref<PvpTierConfiguration>& PvpConfiguration::GetTier(int trophies) const
{
    // From the top down, the first minimum reached wins. The lowest tier is not tested and takes
    // what is left, so there must be at least one tier.
    for (int i = Tiers.Count() - 1; i > 0; --i) {
        if (Tiers.Values()[i]->MinTrophies <= trophies)
            return Tiers.Values()[i];
    }
    return Tiers.Values()[0];
}

Fix PvpConfiguration::GetHealthMultiplierForDeckIndex(int index) const
{
    int cards = 0;
    for (int wave = 0; wave < WaveSizes.Count(); ++wave) {
        // The running sum is the first index after this wave. With sizes 3 and 5, index 2 is below
        // 3 and belongs to wave 0, while index 3 is only below 8 and belongs to wave 1.
        cards += WaveSizes[wave];
        if (index < cards)
            return WaveMonsterHealthMultiplier[wave];
    }
    return WaveMonsterHealthMultiplier.IsEmpty() ? Fix::One : WaveMonsterHealthMultiplier.Last();
}

} // namespace GameLogic
