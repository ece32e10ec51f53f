/*
 * Fills a row of the leaderboard with a player's rank, name, avatar and trophies.
 */
#include "LeaderboardEntry.h"

#include "Configuration/ProfileClientConfiguration.h"
#include "Engine/Data/Describe.h"

namespace Client {

DESCRIBE_CLASS(LeaderboardEntry)
{
    describe.Field("ranking", &LeaderboardEntry::_ranking)
        .Field("topRank", &LeaderboardEntry::_topRank)
        .Field("name", &LeaderboardEntry::_name)
        .Field("avatar", &LeaderboardEntry::_avatar)
        .Field("trophies", &LeaderboardEntry::_trophies);
}

void LeaderboardEntry::UpdateConfiguration(const LeaderboardItemConfig& config)
{
    constexpr int TopRanks = 3;
    const GameLogic::PlayerData& player = *config.PlayerData;
    _ranking->SetNumber(config.RankingPosition);
    // Ranks 1 to 3 show the mark and rank 4 does not. It is set both ways because a pooled row may
    // have shown another rank before.
    _topRank->SetActive(config.RankingPosition <= TopRanks);
    config.ProfileConfig->ShowPlayer(player.AvatarId, player.Name, *_avatar, *_name);
    _trophies->SetNumber(player.Trophies);
}

} // namespace Client
