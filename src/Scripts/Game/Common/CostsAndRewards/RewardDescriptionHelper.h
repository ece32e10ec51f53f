#pragma once

#include "GameLogic/Enums.h"
#include "QorCore/Language/TextKey.h"
#include "Support/Fix.h"
#include "Support/List.h"

namespace GameLogic {

class LogicConfiguration;
class RewardConfiguration;

} // namespace GameLogic

namespace Client {

/// Describes a random reward: its amounts and the odds of each rarity.
class RewardDescriptionHelper {
public:
    static QorCore::TextKey GetRewardConfigurationDescription(
        const GameLogic::RewardConfiguration& configuration, const GameLogic::LogicConfiguration& logic);

    struct Odds {
        int Rarity;
        /// From 0 to 1.
        Support::Fix Share;
    };
    /// The first weight is that of nothing, the others follow by rarity. Rarities without a weight are left out.
    static Support::List<Odds> GetOddsPerRarity(const Support::List<Support::Fix>& weights);
    static QorCore::TextKey GetDescriptionForOdds(
        const Support::List<Odds>& odds, int drawAmount, const QorCore::TextKey& itemType);
};

} // namespace Client
