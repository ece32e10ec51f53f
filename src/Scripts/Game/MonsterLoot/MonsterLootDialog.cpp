/*
 * Shows a chest whose rewards grow with time and lets the player collect them. EnterDialog wires
 * the buttons and calls RefreshView, which reads everything anew from the current progress; the
 * countdowns and a finished collection call it again, so it must be repeatable. The one thing
 * remembered between visits is the last tier shown, which is kept in a preference and decides
 * whether a rise or fall is announced.
 */
#include "MonsterLootDialog.h"

#include "CommonUI/Styles/UiStyles.h"
#include "Configuration/ConfigurationManager.h"
#include "Core/Counters/ClientTimer.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "Engine/Files/PreferenceStore.h"
#include "Game/Common/Badges/HighlightManager.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Pvp/MonsterLootChestConfiguration.h"
#include "GameLogic/Pvp/MonsterLootChestState.h"
#include "GameLogic/Pvp/PvpConfiguration.h"
#include "GameLogic/Pvp/PvpOperations.h"

namespace Client {

using namespace GameLogic;

DESCRIBE_CLASS(MonsterLootDialog)
{
    describe.Field("collect", &MonsterLootDialog::_collectButton)
        .Field("rewards", &MonsterLootDialog::_currentRewards)
        .Field("collectIn", &MonsterLootDialog::_collectIn)
        .Field("collectInSign", &MonsterLootDialog::_collectInSign)
        .Field("fullIn", &MonsterLootDialog::_fullIn)
        .Field("bar", &MonsterLootDialog::_progressBar)
        .Field("tier", &MonsterLootDialog::_deckRanking)
        .Field("goldRate", &MonsterLootDialog::_goldRateText)
        .Field("march", &MonsterLootDialog::_simulationView)
        .Field("info", &MonsterLootDialog::_infoButton)
        .Field("rise", &MonsterLootDialog::_ratingIncreaseAnimation)
        .Field("fall", &MonsterLootDialog::_ratingDecreaseAnimation)
        .Inject("configurationManager", &MonsterLootDialog::_configurationManager)
        .Inject("gameProgressManager", &MonsterLootDialog::_gameProgressManager)
        .Inject("activityManager", &MonsterLootDialog::_activityManager)
        .Inject("highlightManager", &MonsterLootDialog::_highlightManager);
}

// Static, so it works without an open dialog. Without the stored key the preference falls back to
// its default of -1, and ShowTier then takes the next player's first tier without announcing a
// change.
void MonsterLootDialog::ForgetPlayer()
{
    Engine::World::Current().Part<Engine::PreferenceStore>().DeleteKey(PreviousRewardTierPref);
}

// Looks the state up at each call instead of keeping a reference, so callers see the progress that
// is current now.
const MonsterLootChestState& MonsterLootDialog::Chest() const
{
    return *_gameProgressManager->CurrentProgress().MonsterLootChestState;
}

void MonsterLootDialog::EnterDialog()
{
    _collectButton->SetOnClick([this] { CollectRewards(); });
    _infoButton->SetOnClick([this] {
        _activityManager->ShowInformationBox("pvp.chest.info_title", "pvp.chest.info", _infoButton->Rectangle());
    });
    RefreshView();
}

void MonsterLootDialog::RefreshView()
{
    const int fullAfter = _configurationManager->LogicConfiguration()->Pvp->MonsterLoot->MaxCollectSeconds;
    _collectButton->SetIsInteractable(Chest().CanCollect());
    _progressBar->SetFill(float(Chest().SecondsPassed()), float(fullAfter));
    ShowTime();
    _currentRewards->Init(Chest().GetCurrentRewards(), false);
    ShowTier();
    _goldRateText->SetFormattedKey("common.hourly", {GetPossibleHourlyRewards().TotalGoldAmount()});
    _simulationView->Init(Chest().GetTopMonsters(), Chest().CurrentTierTheme());
}

void MonsterLootDialog::ShowTime()
{
    const MonsterLootChestState& chest = Chest();
    // The timer is captured by value because the lambda outlives this scope. RefreshView is passed
    // along as the callback, and it sets up the next countdown or the final text.
    const auto countDown = [this](QorCore::QorTextUIWithTimer& text, int seconds, const char* key) {
        const ClientTimer timer(seconds);
        text.SetKeyWithTimer([timer] { return timer.SecondsLeft(); }, key, 2, [this] { RefreshView(); });
    };
    if (chest.IsFull())
        _fullIn->SetKey("pvp.chest.rewards_full");
    else
        countDown(*_fullIn, chest.SecondsUntilFull(), "pvp.chest.full_in");
    // While duels are locked it can't be collected, and there is nothing to count down.
    const bool isTooEarly = !chest.CanCollect() && chest.SecondsUntilCollect() > 0;
    // The sign contains the text, so when it is hidden _collectIn needs no new one.
    _collectInSign->SetActive(isTooEarly);
    if (isTooEarly)
        countDown(*_collectIn, chest.SecondsUntilCollect(), "pvp.chest.collect_in");
}

// ---- The tier ------------------------------------------------------------------------------------------------------

void MonsterLootDialog::ShowTier()
{
    const int tier = Chest().CurrentTier();
    // Tiers count from 0, and the lowest still shows one star: tier 2 makes the rectangle three
    // stars wide.
    _deckRanking->SetSize(Engine::Axis::Horizontal, UiStyles::Instance().GetRarityStarWidth() * float(tier + 1));
    if (_previousRewardTier.Value() == tier)
        return;
    // A negative value means that no tier was stored yet, so there is nothing to compare with and
    // the tier is just saved.
    if (_previousRewardTier.Value() >= 0)
        NoticeTierChange(tier);
    // Stored only after NoticeTierChange, which compares the new tier with the old value. Storing
    // it first would make each change look like a fall.
    _previousRewardTier.SetValue(tier);
}

void MonsterLootDialog::NoticeTierChange(int tier)
{
    const bool isHigher = tier > _previousRewardTier.Value();
    (isHigher ? _ratingIncreaseAnimation : _ratingDecreaseAnimation)->Play("Show");
    _activityManager->ShowLightweightNotification(
        isHigher ? "pvp.chest.deck_rating_increased" : "pvp.chest.deck_rating_decreased");
}

/// The rewards of a full chest, divided by the hours that it takes to fill.
Bag MonsterLootDialog::GetPossibleHourlyRewards() const
{
    constexpr int SecondsPerHour = 3600;
    const int fullAfter = _configurationManager->LogicConfiguration()->Pvp->MonsterLoot->MaxCollectSeconds;
    // A chest that takes 28800 seconds to fill gives a ratio of 3600 / 28800, so 800 gold when
    // full is shown as 100 per hour. Dividing the two as ints would give 0 here. MaxCollectSeconds
    // must be above zero.
    Bag rewards = Chest().CurrentFullRewards().Times(Support::Fix::Ratio(SecondsPerHour, fullAfter));
    rewards.Normalize();
    return rewards;
}

// ---- Collecting ----------------------------------------------------------------------------------------------------

void MonsterLootDialog::CollectRewards()
{
    // The button shows the state of the last refresh, which may have changed since, so it is
    // checked again at the tap.
    if (!Chest().CanCollect())
        return;
    // The player may have closed the dialog by then.
    const auto showRewards = [self = Engine::Handle(this), highlights = _highlightManager, screens = _activityManager](
                                 const Support::Ref<CollectMonsterLootOperation>& collected) {
        // Works on the captured copies of the handles, not on members, since the dialog may be
        // gone.
        highlights->Clear(HighlightType::MonsterLootFull);
        if (self)
            self->RefreshView();
        // Outside the check for the dialog, so that the player sees the rewards even after closing
        // it.
        screens->ShowRewardInItsTurn(collected->Rewards);
    };
    _gameProgressManager->CollectMonsterLoot(showRewards);
}

} // namespace Client
