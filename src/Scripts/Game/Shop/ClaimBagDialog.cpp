/*
 * Shows a bag of rewards and, on a tap, claims it and lets the items fly to the counters.
 * Configure must come before EnterDialog, which builds the summary from the stored bag. Claim runs
 * the caller's callback, starts one flight for each item and leaves the closing to the last of
 * them. The lesson step searches the same summary for a card to point to.
 */
#include "ClaimBagDialog.h"

#include "CommonUI/Buttons/GenericButton.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "Game/Common/MainMenu/OverlayController.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/LogicConfiguration.h"
#include "QorCore/Components/ActionExtension.h"

#include <algorithm>

namespace Client {

using namespace GameLogic;
using Engine::Handle;
using Engine::WhileAlive;

DESCRIBE_CLASS(ClaimBagDialog)
{
    describe.Field("title", &ClaimBagDialog::_title)
        .Field("rewards", &ClaimBagDialog::_rewardSummary)
        .Field("claim", &ClaimBagDialog::_claimButton)
        .Inject("activityManager", &ClaimBagDialog::_activityManager)
        .Inject("gameProgressManager", &ClaimBagDialog::_gameProgressManager);
}

void ClaimBagDialog::Configure(Bag bag, const QorCore::TextKey& title, std::function<void()> onClaim)
{
    _bag = std::move(bag);
    _onClaim = std::move(onClaim);
    _title->SetKey(title == QorCore::TextKey() ? "dialog.claim_bag.generic.title" : title);
    _claimButton->SetOnClick([this] { Claim(); });
}

void ClaimBagDialog::EnterDialog()
{
    _rewardSummary->Init(_bag, true);
    // Checked at each change of activity, so the counters go dark when something covers this
    // dialog and light up again when it is back on top.
    Heard.Add(_activityManager, &ActivityManager::ActivityChanged, [this](const Activity&) {
        // Lessons dim everything except what they point to.
        LightCounters(_activityManager->IsOnTop(*this) && !_gameProgressManager->IsInLesson());
    });
}

void ClaimBagDialog::LeaveDialog()
{
    // The counters belong to the main menu, which outlives this dialog, so they would stay lit.
    LightCounters(false);
}

void ClaimBagDialog::LightCounters(bool areLit) const
{
    _activityManager->OverlayController().MainMenu().LightCounters(areLit);
}

// ---- Claiming ------------------------------------------------------------------------------------------------------

void ClaimBagDialog::Claim()
{
    constexpr float SecondsBetweenFlights = 0.1f;
    // A second tap during the flights would run the claim again.
    _claimButton->SetIsInteractable(false);
    // First: when it fails, nothing may fly to the counters.
    QorCore::Fire(_onClaim);
    _rewardSummary->RevealRewardsNow(false);
    const auto& rewards = _bag.Contents;
    // The flights may last longer than the dialog, so the callback is tied to its life.
    const auto close = WhileAlive(this, [this] { _activityManager->CloseOnceOnTop(*this); });
    // The index is used for both the bag and the summary, so the two must have the same order.
    // Three rewards start after 0, 0.1 and 0.2 seconds, and the third carries the callback that
    // closes the dialog.
    for (int i = 0; i < rewards.Count(); ++i) {
        const bool isLast = i + 1 == rewards.Count();
        _activityManager->StartFlyingEntitiesAnimation(rewards[i].Id, rewards[i].Amount,
            _rewardSummary->InstantiatedRewards()[i]->Rectangle(), isLast ? std::function<void()>(close) : nullptr,
            float(i) * SecondsBetweenFlights);
    }
    // An empty bag starts no flight, so nothing else would close the dialog.
    if (rewards.IsEmpty())
        ResumeParentActivity();
}

// ---- The lesson ----------------------------------------------------------------------------------------------------

void ClaimBagDialog::HandleTutorialStepIfNeeded()
{
    if (_gameProgressManager->CurrentTutorialStep() != TutorialStepId::ChestCollectionDetailsTap)
        return;
    const BattleConfiguration& battle = *_gameProgressManager->CurrentProgress().GetConfig()->Battle;
    // Adding 1 keeps cards apart from other items: a card whose rarity has the value 0 ranks 1,
    // one with the value 2 ranks 3, and an item that isn't a card ranks 0.
    const auto rank = [&](const Handle<RewardEntryWithAnimation>& entry) {
        const CardConfigId& card = entry->RewardEntry().Id().AsCardConfigId();
        return card ? int(battle.GetCardRarity(card)) + 1 : 0;
    };
    const auto& entries = _rewardSummary->InstantiatedRewards();
    // Among equal ranks the first entry wins. An empty summary gives end, which has to be ruled
    // out before the result is read.
    const auto rarest = std::ranges::max_element(entries, {}, rank);
    // The card's information goes on with the lesson, and only a card has one.
    if (rarest != entries.end() && rank(*rarest) > 0) {
        const QorButton& button = (*rarest)->RewardEntry().Button();
        return _activityManager->ForcePlayerTap(button.Rectangle(), PointerDirection::Up, Shade::Dark);
    }
    // Without a card to tap, the lesson would wait for a tap that can't come, so the input is
    // freed and the step is passed over.
    _activityManager->AllowAllPlayerInput();
    _gameProgressManager->AdvanceOrCompleteCurrentTutorial();
}

} // namespace Client
