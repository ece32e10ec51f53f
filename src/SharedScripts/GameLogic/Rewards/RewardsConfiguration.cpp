#include "GameLogic/Rewards/RewardsConfiguration.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

const List<CurrencyType>& RewardPoolConfiguration::CardPackTokenCurrencyTypes()
{
    static const List<CurrencyType> currencies {
        CurrencyType::BasicCommonCardToken, CurrencyType::BasicUncommonCardToken, CurrencyType::BasicRareCardToken};
    return currencies;
}

const JsonInfo& RewardPoolConfiguration::GetJsonInfo()
{
    using Self = RewardPoolConfiguration;
    static const JsonInfo info = Describe<Self>("RewardPoolConfiguration")
                                     .Member("id", &Self::Id)
                                     .Member("gold", &Self::Gold)
                                     .Member("goldMargin", &Self::GoldMargin, Optional)
                                     .Member("emblemAmount", &Self::EmblemAmount)
                                     .Member("emblemRarityWeights", &Self::EmblemRarityWeights)
                                     .Member("cardAmount", &Self::CardAmount)
                                     .Member("cardRarityWeights", &Self::CardRarityWeights)
                                     .Member("cardPackTokenAmount", &Self::CardPackTokenAmount)
                                     .Member("cardPackTokenRarityWeights", &Self::CardPackTokenRarityWeights);
    return info;
}

const JsonInfo& RewardsConfiguration::GetJsonInfo()
{
    static const JsonInfo info = Describe<RewardsConfiguration>("RewardsConfiguration")
                                     .Member("rewardPools", &RewardsConfiguration::RewardPools, MappedBy("id"));
    return info;
}

} // namespace GameLogic
