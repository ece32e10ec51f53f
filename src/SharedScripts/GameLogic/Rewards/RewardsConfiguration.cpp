/*
 * Describes the JSON form of the reward pools and fixes which currency belongs to each token
 * weight.
 */
#include "GameLogic/Rewards/RewardsConfiguration.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

const List<CurrencyType>& RewardPoolConfiguration::CardPackTokenCurrencyTypes()
{
    // Index 0 belongs to weight position 1, since position 0 draws nothing, so a new order would
    // change which token is paid out. The list is built on the first call and lives until the
    // program ends, which keeps the returned reference valid.
    static const List<CurrencyType> currencies {
        CurrencyType::BasicCommonCardToken, CurrencyType::BasicUncommonCardToken, CurrencyType::BasicRareCardToken};
    return currencies;
}

JsonInfo RewardPoolConfiguration::GetJsonInfo()
{
    using Self = RewardPoolConfiguration;
    return Describe<Self>("RewardPoolConfiguration")
        .Member("id", &Self::Id)
        .Member("gold", &Self::Gold)
        .Member("goldMargin", &Self::GoldMargin, Optional)
        .Member("emblemAmount", &Self::EmblemAmount)
        .Member("emblemRarityWeights", &Self::EmblemRarityWeights)
        .Member("cardAmount", &Self::CardAmount)
        .Member("cardRarityWeights", &Self::CardRarityWeights)
        .Member("cardPackTokenAmount", &Self::CardPackTokenAmount)
        .Member("cardPackTokenRarityWeights", &Self::CardPackTokenRarityWeights);
}

JsonInfo RewardsConfiguration::GetJsonInfo()
{
    // The pools are keyed by their own id, the key by which a reward looks up its pool.
    return Describe<RewardsConfiguration>("RewardsConfiguration")
        .Member("rewardPools", &RewardsConfiguration::RewardPools, MappedBy("id"));
}

} // namespace GameLogic
