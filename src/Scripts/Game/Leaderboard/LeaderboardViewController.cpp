/*
 * Shows the player's own standing and the list of the best players. PrepareView fills the player's
 * part from the progress at once and leaves the list empty until the activity delivers the answer
 * through OnLeaderboardResponse. That method uses _entries without a check, so PrepareView has to
 * run before it.
 */
#include "LeaderboardViewController.h"

#include "Configuration/ProfileClientConfiguration.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Profile/ProfileState.h"
#include "GameLogic/Pvp/PvpConfiguration.h"

namespace Client {

using namespace GameLogic;

DESCRIBE_CLASS(LeaderboardViewController)
{
    describe.Field("list", &LeaderboardViewController::_scrollView)
        .Field("entry", &LeaderboardViewController::_entryTemplate)
        .Field("avatar", &LeaderboardViewController::_playerAvatar)
        .Field("name", &LeaderboardViewController::_playerName)
        .Field("trophies", &LeaderboardViewController::_playerTrophies)
        .Field("tiers", &LeaderboardViewController::_tiers)
        .Field("tierLight", &LeaderboardViewController::_tierLight);
}

void LeaderboardViewController::PrepareView()
{
    SetOnCloseButtonClick([this] { Activity().Close(); });
    ShowPlayer();
    if (!_entries)
        _entries = std::make_unique<EntryList>(EntryList::Pairs(), *_entryTemplate, *_scrollView);
    // Removes the rows of an earlier visit, since the list itself is kept.
    _entries->UpdateConfigurations({});
    _entries->SetNormalizedPosition(1);
}

// Shows the player's profile and trophies and marks the crest of the player's league.
void LeaderboardViewController::ShowPlayer() const
{
    constexpr float OwnTierScale = 1.29f;
    const GameProgress& progress = Activity().Progress();
    const ProfileState& profile = *progress.ProfileState;
    Activity().ProfileClientConfiguration().ShowPlayer(profile.AvatarId, profile.Name, *_playerAvatar, *_playerName);
    _playerTrophies->SetNumber(progress.Trophies);

    const std::string ownTier = progress.PvpTier()->Id.ToString();
    // If no crest belongs to the player's league, the light has no place and is hidden.
    _tierLight->Object().SetActive(_tiers.ContainsKey(ownTier));
    for (const auto& [tier, crest] : _tiers) {
        const bool isOwn = tier == ownTier;
        // Other crests go back to 1, so a league the player has left does not stay enlarged.
        const float scale = isOwn ? OwnTierScale : 1;
        crest->Object().SetLocalScale({scale, scale, 1});
        if (isOwn)
            _tierLight->SetAnchoredPosition(crest->AnchoredPosition());
    }
}

void LeaderboardViewController::OnLeaderboardResponse(const List<Ref<PlayerData>>& leaderboard)
{
    EntryList::Pairs entries;
    for (const Ref<PlayerData>& player : leaderboard) {
        // The count before adding gives the rank: the first player gets 0 + 1 = 1. The rank
        // follows the order of the answer, as nothing is sorted here, and also serves as the row's
        // key.
        const int position = entries.Count() + 1;
        entries.Add({position, {player, position, Activity().ProfileClientConfiguration()}});
    }
    _entries->UpdateConfigurations(entries);
}

void LeaderboardViewController::OnFrame()
{
    // Frames may come before PrepareView has created the list.
    if (_entries)
        _entries->OnFrame();
}

} // namespace Client
