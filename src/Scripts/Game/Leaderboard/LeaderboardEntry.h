/*
 * Describes a leaderboard row and its data. The view builds a LeaderboardItemConfig per player,
 * and the pooled list passes it to UpdateConfiguration, which fills the row.
 */
#pragma once

#include "CommonUI/Lists/PooledScroll.h"
#include "Engine/Interface/Image.h"
#include "GameLogic/Profile/PlayerData.h"
#include "QorCore/UI/QorTextUI.h"

namespace Client {

class ProfileClientConfiguration;

struct LeaderboardItemConfig {
    // Must not be null, as the row reads it without a check.
    Support::Ref<GameLogic::PlayerData> PlayerData;
    /// From 1.
    int RankingPosition = 0;
    // Draws the name and avatar, so the row needs no access to the managers.
    Engine::Handle<const ProfileClientConfiguration> ProfileConfig;
};

/// A player among the best. The first three stand out.
class LeaderboardEntry final : public Engine::Component, public IScrollListEntry<LeaderboardItemConfig> {
    DESCRIBED_CLASS(LeaderboardEntry, Engine::Component);

public:
    int Spacing() const override { return 20; }
    // Independent of the player, as all rows have the same layout.
    int Height(const LeaderboardItemConfig&) override { return 140; }
    void UpdateConfiguration(const LeaderboardItemConfig& config) override;

private:
    Engine::Handle<QorCore::QorTextUI> _ranking;
    Engine::Handle<Engine::SceneObject> _topRank;
    Engine::Handle<QorCore::QorTextUI> _name;
    Engine::Handle<Engine::Image> _avatar;
    Engine::Handle<QorCore::QorTextUI> _trophies;
};

} // namespace Client
