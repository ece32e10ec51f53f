/*
 * Fills the home screen from the player's progress and turns its buttons into calls on the
 * activity. PrepareView sets the click handlers, RefreshView draws the whole screen, and EnterView
 * subscribes to later changes, which redraw just the starter offer or the duel part. The view
 * keeps no copy of the progress but reads it anew on a refresh or a click on the reward button.
 */
#include "HomeViewController.h"

#include "Configuration/ConfigurationManager.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Data/Describe.h"
#include "Game/Profile/AvatarButton.h"
#include "Game/Shop/OfferButton.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Levels/MainLevelsState.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/ProgressionConfiguration.h"
#include "GameLogic/Pvp/PvpConfiguration.h"
#include "GameLogic/Shop/ShopState.h"
#include "MainProgressionEntry.h"
#include "QorCore/UI/UiTools.h"

namespace Client {

using QorCore::TextKey;
using QorCore::UiTools;

DESCRIBE_CLASS(HomeViewController)
{
    describe.Field("options", &HomeViewController::_optionsButton)
        .Field("inbox", &HomeViewController::_inboxButton)
        .Field("play", &HomeViewController::_playButton)
        .Field("collectReward", &HomeViewController::_collectRewardButton)
        .Field("quests", &HomeViewController::_questsButton)
        .Field("pvp", &HomeViewController::_pvpPlayButton)
        .Field("monsterLoot", &HomeViewController::_monsterLootButton)
        .Field("entry", &HomeViewController::_progressionEntry)
        .Field("progression", &HomeViewController::_progressionContainer)
        .Field("pvpDisabled", &HomeViewController::_pvpDisabledObjects)
        .Field("offer", &HomeViewController::_starterOffer)
        .Field("avatar", &HomeViewController::_avatar)
        .Field("trophies", &HomeViewController::_trophies)
        .Field("milestones", &HomeViewController::_milestones)
        .Field("wayDone", &HomeViewController::_wayDone)
        .Field("prize", &HomeViewController::_prize);
}

void HomeViewController::PrepareView()
{
    HomeActivity& home = Activity();
    Client::ActivityManager& screens = home.Screens();
    _playButton->OnClick = [&home] { home.StartMainLevelInformationActivity(); };
    _collectRewardButton->OnClick = [this] { OnCollectRewardButton(); };
    _questsButton->OnClick = [&screens] { screens.StartQuestListActivity(); };
    _pvpPlayButton->OnClick = [&home] { home.StartOpponentInformationActivity(); };
    _monsterLootButton->OnClick = [&screens] { screens.ShowMonsterLootDialog(); };
    _optionsButton->OnClick = [&screens] { screens.StartOptionsActivity(); };
    _inboxButton->OnClick = [&screens] { screens.StartInboxActivity(false); };
    // The offer button gets a function for the remaining time instead of a number, so it can ask
    // again later without being configured anew.
    _starterOffer->Configure(
        std::string(GameLogic::ShopState::StarterOfferId), [&home] { return home.StarterOfferSecondsLeft(); },
        [&home] { home.OpenStarterOffer(); });
    // WhileAlive ties the dialog's callback to this view, which may be gone by the time the
    // profile has been edited.
    _avatar->Init(
        [this, &screens] { screens.ShowEditProfileDialog(Engine::WhileAlive(this, [this] { _avatar->Refresh(); })); });
}

void HomeViewController::RefreshView()
{
    // InitAsLevel has to come first: it shows the number and hides the end-of-road notice, and so
    // would undo ShowEndOfRoad.
    _progressionEntry->InitAsLevel(Activity().ConfigurationManager().LevelPreviewConfiguration(),
        *Activity().CurrentLevel(), Activity().CurrentLevelNumber());
    if (Activity().Progress().MainLevelsState->AllLevelsCompleted())
        _progressionEntry->ShowEndOfRoad();
    _avatar->Refresh();
    _questsButton->Object().SetActive(Activity().Progress().QuestsUnlocked());
    RefreshPvp();
    RefreshMilestone();
    _starterOffer->Refresh();
}

void HomeViewController::EnterView()
{
    Subscriptions& heard = Activity().Heard;
    // The offer runs out by time and not by an event, so the tick keeps its button current.
    heard.Add(Activity().Player(), &GameProgressManager::OnTick, [this] { _starterOffer->Refresh(); });
    // Another player may have fought the player's monsters.
    heard.Add(Activity().Player(), &GameProgressManager::OnTrophiesChanged, [this](const auto&) { RefreshPvp(); });
}

void HomeViewController::RefreshPvp()
{
    const GameLogic::GameProgress& progress = Activity().Progress();
    // Unlocking depends on the player, enabling on the configuration. With duels unlocked but
    // switched off, the button stays with a dimmed icon and an invisible label, beside the
    // disabled objects and the trophies, and the monster loot button goes. Before the unlock, none
    // of these show.
    const bool isEnabled = progress.GetConfig()->Pvp->Enabled;
    _pvpPlayButton->Object().SetActive(progress.PvpUnlocked());
    UiTools::SetAlpha(*_pvpPlayButton->ButtonIcon(), isEnabled ? 1 : UiStyles::Instance().DisableButtonIconAlpha);
    UiTools::SetAlpha(*_pvpPlayButton->ButtonText(), isEnabled ? 1 : 0);
    _pvpDisabledObjects->SetActive(progress.PvpUnlocked() && !isEnabled);
    _monsterLootButton->Object().SetActive(progress.PvpEnabledAndUnlocked());
    _trophies->Object().Parent()->SetActive(progress.PvpUnlocked());
    _trophies->SetNumber(progress.Trophies);
}

// ---- The next milestone --------------------------------------------------------------------------------------------

/// The reward is due when the level after the milestone is reached. Levels are counted from 1.
static int LevelToReach(const GameLogic::MainLevelsState& levels)
{
    // The index counts from 0: one step makes it a level number, the second leads to the level
    // after it. Index 4 is level 5, and its reward is due on reaching level 6.
    return levels.NextMilestoneLevelIndex() + 2;
}

void HomeViewController::RefreshMilestone()
{
    // Share of the bar up to the last milestone. The rest leads to the reward.
    constexpr float WayBetweenMilestones = 0.77f;
    const GameLogic::GameProgress& progress = Activity().Progress();
    const GameLogic::MainLevelsState& levels = *progress.MainLevelsState;
    const bool isPending = levels.HasPendingMilestoneRewards();
    // An index at or past the number of main levels means that no milestone is ahead. The button
    // then stays just for a reward still pending.
    const bool isAhead = levels.NextMilestoneLevelIndex() < progress.GetConfig()->Progression->MainLevels.Count();
    _collectRewardButton->Object().SetActive(isPending || isAhead);
    _collectRewardButton->ButtonText()->SetKey(
        isPending ? TextKey("home.button.open_chest") : TextKey("home.reach_level", LevelToReach(levels)));
    _prize->Play(isPending ? "Waits" : "Rests");

    const int last = Activity().CurrentLevelNumber();
    for (int i = 0; i < _milestones.Count(); ++i) {
        // The current level takes the last place. With 5 places, level 7 gives 3 to 7; level 2
        // gives -2 to 2, of which the first three are hidden.
        const int number = last - _milestones.Count() + 1 + i;
        _milestones[i]->Object().Parent()->SetActive(number > 0);
        _milestones[i]->SetNumber(number);
    }
    // Counts the way from level 1 and is full once the level equals the number of places, which
    // must be above 1 for the divisor. With 5 places, level 2 gives 1/4 and a fill of about 0.19;
    // from level 5 on the fill is 0.77 until a reward is pending.
    const float untilLast = std::min(float(last - 1) / float(_milestones.Count() - 1), 1.0f);
    _wayDone->SetFillAmount(isPending ? 1 : untilLast * WayBetweenMilestones);
}

void HomeViewController::OnCollectRewardButton()
{
    const GameLogic::MainLevelsState& levels = *Activity().Progress().MainLevelsState;
    // The same test as for the label, made again at the click because OpenMainLevelRewardChest
    // throws with nothing pending.
    if (levels.HasPendingMilestoneRewards())
        return Activity().OpenMainLevelRewardChest();
    Activity().Screens().ShowInformationBox("home.milestone_tooltip.title",
        {"home.milestone_tooltip.message", LevelToReach(levels)}, _collectRewardButton->Rectangle());
}

} // namespace Client
