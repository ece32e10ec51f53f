#pragma once

#include "Core/Screens/ActivityView.h"
#include "LeaderboardActivity.h"
#include "LeaderboardEntry.h"

namespace Client {

/// The best players in a list, and above it the road through all leagues, with the player and where he is on it.
class LeaderboardViewController final : public ActivityView<LeaderboardActivity> {
    DESCRIBED_CLASS(LeaderboardViewController, ActivityView<LeaderboardActivity>);

public:
    void PrepareView() override;
    void OnLeaderboardResponse(const Support::List<Support::Ref<GameLogic::PlayerData>>& leaderboard);

protected:
    void OnFrame() override;

private:
    using EntryList = PooledScroll<int, LeaderboardItemConfig, LeaderboardEntry>;

    void ShowPlayer() const;

    Engine::Handle<Engine::ScrollView> _scrollView;
    Engine::Handle<LeaderboardEntry> _entryTemplate;
    Engine::Handle<Engine::Image> _playerAvatar;
    Engine::Handle<QorCore::QorTextUI> _playerName;
    Engine::Handle<QorCore::QorTextUI> _playerTrophies;
    /// The crests of the leagues by their ids.
    Support::IndexedDictionary<std::string, Engine::Handle<Engine::Rectangle>> _tiers;
    /// Lies behind the crest of the player's.
    Engine::Handle<Engine::Rectangle> _tierLight;

    std::unique_ptr<EntryList> _entries;
};

} // namespace Client
