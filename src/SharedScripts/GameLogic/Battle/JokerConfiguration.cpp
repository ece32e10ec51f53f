/*
 * Describes the JSON form of the joker settings, from the draw chance and rank limits to the paid
 * retry.
 */
#include "GameLogic/Battle/JokerConfiguration.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

JsonInfo JokerConfiguration::GetJsonInfo()
{
    using Self = JokerConfiguration;
    // No member is marked optional here, unlike the forced card and fixed hands in JokerData, so
    // configurations are expected to give each one, even when jokers are disabled.
    return Describe<Self>("JokerConfiguration")
        .Member("enabled", &Self::Enabled)
        .Member("levelUnlocked", &Self::LevelUnlocked)
        .Member("baseDrawChance", &Self::BaseDrawChance)
        .Member("drawChanceIncreasePerTurn", &Self::DrawChanceIncreasePerTurn)
        .Member("additionalJokerRank", &Self::AdditionalJokerRank)
        .Member("maxRandomJokerUpgrades", &Self::MaxRandomJokerUpgrades)
        .Member("minimumJokerRarity", &Self::MinimumJokerRarity)
        .Member("minimumJokerRank", &Self::MinimumJokerRank)
        .Member("blackListedTowers", &Self::BlackListedTowers)
        .Member("retryWithJokerBonusEnabled", &Self::RetryWithJokerBonusEnabled)
        .Member("retryWithJokerBonusGemCost", &Self::RetryWithJokerBonusGemCost)
        .Member("retryJokerBonusFixedJokerHands", &Self::RetryJokerBonusFixedJokerHands);
}

} // namespace GameLogic
