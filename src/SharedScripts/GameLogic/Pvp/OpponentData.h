#pragma once

#include "GameLogic/Cards/CardInstance.h"
#include "GameLogic/Profile/PlayerData.h"

namespace GameLogic {

/// Another player with the monsters that can be fought.
class OpponentData : public PlayerData {
public:
    OpponentData() = default;
    OpponentData(BsonObjectId id, PlayerName name, PvpTierConfigId tier, AvatarConfigId avatar, int trophies,
        int rankingPosition, List<CardDefinition> monsterDeck, int trophiesOnWin, int trophiesOnDefeat);

    List<CardDefinition> MonsterDeck;
    /// The tier whose reward a victory gives, drawn with the seed.
    PvpTierConfigId Tier;
    int RewardSeed = 0;
    int RankingPosition = 0;
    int TrophiesOnWin = 0;
    int TrophiesOnDefeat = 0;

    /// A copy without the reward.
    OpponentData Copy() const;

    static JsonInfo GetJsonInfo();
};

} // namespace GameLogic
