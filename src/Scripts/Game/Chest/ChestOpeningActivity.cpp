/*
 * Carries a chest's rewards from the opening screen to the claim dialog, and moves the tutorial
 * along on the way. A tap on the chest, the end of the story and the claim each advance it, but
 * only if the current step is the expected one; otherwise the rewards are just shown and
 * collected. The claim runs in a callback that holds its own copies.
 */
#include "ChestOpeningActivity.h"

#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "Game/DeckEdit/TowerDeckEditHelper.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/LogicConfiguration.h"

namespace Client {

using namespace GameLogic;

DESCRIBE_CLASS(ChestOpeningActivity)
{
    describe.Inject("gameProgressManager", &ChestOpeningActivity::_gameProgressManager);
}

void ChestOpeningActivity::HandleTutorialStepIfNeeded()
{
    if (_gameProgressManager->CurrentTutorialStep() != TutorialStepId::ChestCollectionChestTap)
        return;
    ActivityManager->EndStory();
    ActivityManager->AllowAllPlayerInput();
}

void ChestOpeningActivity::ChestClicked()
{
    if (_gameProgressManager->CurrentTutorialStep() != TutorialStepId::ChestCollectionChestTap)
        return;
    ActivityManager->BlockPlayerInput(Shade::None);
    _gameProgressManager->AdvanceOrCompleteCurrentTutorial();
}

// ---- The reward ----------------------------------------------------------------------------------------------------

static void AutoAddCardsToDeck(GameProgressManager& player, const List<CardConfigId>& cards)
{
    const GameProgress& progress = player.CurrentProgress();
    TowerDeckEditHelper helper(player);
    // A copy to work on; the player's deck changes only through UpdateDeck below.
    CardsState::Deck deck = helper.Deck();
    for (const CardConfigId& card : cards) {
        const CardsState::CardList owned = progress.CardsState->GetOwnedCardsById(card);
        // Only the first owned copy of a card is considered, and cards beyond the configured deck
        // size are skipped.
        if (!owned.IsEmpty() && deck.Count() < progress.GetConfig()->Battle->TowerDeckSize)
            deck.Add(owned.First()->Id);
    }
    // All or nothing: if the helper refuses the new deck, none of the cards is added. An unchanged
    // deck is not sent at all.
    if (deck != helper.Deck() && helper.CanUpdateDeck(deck) == OperationResult::Ok)
        helper.UpdateDeck(deck);
}

static void AddRewardsToProgress(GameProgressManager& player, const Bag& rewards)
{
    // Has to come first: the count of unique cards and the search for owned copies below rely on
    // the rewards being in the collection.
    player.CollectPendingMilestoneReward();
    if (player.CurrentTutorialStep() != TutorialStepId::ChestCollectionDetailsClaim)
        return;
    // A new player finds the new towers in the deck, as long as it has room for all.
    const CardsState& cards = *player.CurrentProgress().CardsState;
    // With a deck size of 8, 6 unique cards pass and 9 don't; then the choice is left to the
    // player.
    if (cards.CurrentTowerDeckSize() >= cards.NumberOfUniqueCards()) {
        List<CardConfigId> newCards;
        for (const BagEntry& reward : rewards.Contents) {
            // Rewards that are not cards give an empty id and are passed over.
            if (const CardConfigId& card = reward.Id.AsCardConfigId())
                newCards.Add(card);
        }
        AutoAddCardsToDeck(player, newCards);
    }
    player.AdvanceOrCompleteCurrentTutorial();
}

void ChestOpeningActivity::ShowClaimBagDialog()
{
    // Leaves this screen before the dialog opens, so the dialog doesn't belong to a screen that is
    // closing.
    ResumeParentActivity();
    // This screen may be unloaded before the player claims them.
    ActivityManager->ShowClaimBagDialog(
        _rewards, {}, [player = _gameProgressManager, rewards = _rewards] { AddRewardsToProgress(*player, rewards); });
    if (_gameProgressManager->CurrentTutorialStep() != TutorialStepId::ChestCollectionDetails)
        return;
    ActivityManager->BlockPlayerInput(Shade::Dark);
    ActivityManager->ShowCurrentTutorialStepStory(
        [player = _gameProgressManager] { player->AdvanceOrCompleteCurrentTutorial(); });
}

} // namespace Client
