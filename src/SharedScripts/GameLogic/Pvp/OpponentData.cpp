/*
 * Describes an opponent for JSON, builds one from its parts and makes copies that do not reveal
 * the reward of a victory.
 */
#include "GameLogic/Pvp/OpponentData.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

JsonInfo OpponentData::GetJsonInfo()
{
    return Describe<OpponentData, PlayerData>("OpponentData")
        .Member("monsterDeck", &OpponentData::MonsterDeck)
        .Member("tier", &OpponentData::Tier, Optional)
        .Member("rewardSeed", &OpponentData::RewardSeed, Optional)
        .Member("rankingPosition", &OpponentData::RankingPosition, Optional)
        .Member("trophiesOnWin", &OpponentData::TrophiesOnWin, Optional)
        .Member("trophiesOnDefeat", &OpponentData::TrophiesOnDefeat, Optional);
}

// The reward seed is no parameter and stays 0 until it is set separately.
OpponentData::OpponentData(BsonObjectId id, PlayerName name, PvpTierConfigId tier, AvatarConfigId avatar, int trophies,
    int rankingPosition, List<CardDefinition> monsterDeck, int trophiesOnWin, int trophiesOnDefeat)
    : PlayerData(std::move(id), std::move(name), std::move(avatar), trophies),
      MonsterDeck(std::move(monsterDeck)),
      Tier(std::move(tier)),
      RankingPosition(rankingPosition),
      TrophiesOnWin(trophiesOnWin),
      TrophiesOnDefeat(trophiesOnDefeat)
{
}

OpponentData OpponentData::Copy() const
{
    // Copies everything first and then clears the tier and the seed, from which the reward is
    // drawn. The deck, the ranking and the trophies at stake remain, so a new field that tells
    // about the reward must be cleared here too.
    OpponentData copy = *this;
    copy.Tier = PvpTierConfigId();
    copy.RewardSeed = 0;
    return copy;
}

} // namespace GameLogic
