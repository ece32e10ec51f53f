/*
 * Turns a reward configuration into text, one block per pool that draws something. The amounts and
 * weights come from the pool, the weights become shares, and the shares become percentage lines
 * under a heading. Nothing is kept between calls.
 */
#include "Game/Common/CostsAndRewards/RewardDescriptionHelper.h"

#include "CommonUI/Texts/Language.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Rewards/RewardConfiguration.h"
#include "GameLogic/Rewards/RewardsConfiguration.h"
#include "Support/GLH.h"

#include <numeric>

namespace Client {

using namespace GameLogic;
using QorCore::TextKey;

TextKey RewardDescriptionHelper::GetRewardConfigurationDescription(
    const RewardConfiguration& configuration, const LogicConfiguration& logic)
{
    using Pool = RewardPoolConfiguration;
    // Each row ties a pool id to the members that hold its amount and weights, so one loop serves
    // all three kinds. The order of the rows is the order of the blocks in the text.
    const struct {
        RewardPoolConfigId Id;
        int Pool::*Amount;
        List<Fix> Pool::*Weights;
        const char* Type;
    } kinds[] = {
        {configuration.CardPoolId, &Pool::CardAmount, &Pool::CardRarityWeights, "reward.type.card"},
        {configuration.EmblemPoolId, &Pool::EmblemAmount, &Pool::EmblemRarityWeights, "reward.type.emblem"},
        {configuration.CardPackTokenPoolId, &Pool::CardPackTokenAmount, &Pool::CardPackTokenRarityWeights,
            "reward.type.card_pack_token"},
    };
    std::vector<TextKey> blocks;
    for (const auto& [id, amount, weights, type] : kinds) {
        // A kind without a pool is left out, as is one whose pool draws nothing.
        if (!id)
            continue;
        const Pool& pool = *GLH::Resolve(id, logic.Rewards->RewardPools);
        if (pool.*amount > 0)
            blocks.push_back(GetDescriptionForOdds(GetOddsPerRarity(pool.*weights), pool.*amount, type));
    }
    return TextKey::Lines(blocks);
}

List<RewardDescriptionHelper::Odds> RewardDescriptionHelper::GetOddsPerRarity(const List<Fix>& weights)
{
    // The weight of nothing at index 0 is part of the total, so the shares may add up to less than
    // 1. Weights 50, 30, 0, 20 give rarity 0 a share of 0.3 and rarity 2 a share of 0.2.
    const Fix total = std::accumulate(weights.begin(), weights.end(), Fix());
    List<Odds> odds;
    for (int i = 1; i < weights.Count(); ++i) {
        // Besides leaving out empty rarities, this keeps a list of zeros from reaching the
        // division by a zero total.
        if (weights[i] != Fix())
            odds.Add({i - 1, weights[i] / total});
    }
    return odds;
}

TextKey RewardDescriptionHelper::GetDescriptionForOdds(const List<Odds>& odds, int drawAmount, const TextKey& itemType)
{
    const TextKey amount = TextKey::Highlight(TextKey::Format("common.cross_number", {drawAmount}));
    std::vector<TextKey> lines {TextKey::Combine(itemType, amount)};
    for (const auto& [rarity, share] : odds) {
        const std::string percentage = Language::FormattedPercentage(share.Float());
        lines.push_back(
            TextKey::Format(Language::CombinedTextsColon, {Language::GetFriendlyRarity(rarity), percentage}));
    }
    // The empty last line separates this block from the next one.
    lines.push_back(Language::Empty);
    return TextKey::Lines(lines);
}

} // namespace Client
