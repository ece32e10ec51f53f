#pragma once

#include "Core/Screens/ActivityView.h"
#include "LeaderboardActivity.h"
#include "LeaderboardEntry.h"

namespace Client {

/// The best players in a list. Above it stand all leagues with the player's own one marked.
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
    /// The leagues' crests by the leagues' ids.
    Support::IndexedDictionary<std::string, Engine::Handle<Engine::Rectangle>> _tiers;
    /// Lies behind the crest of the player's league.
    Engine::Handle<Engine::Rectangle> _tierLight;

    std::unique_ptr<EntryList> _entries;
};

} // namespace Client
