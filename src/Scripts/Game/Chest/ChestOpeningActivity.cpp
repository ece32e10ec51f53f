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
using Engine::WhileAlive;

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

/// A new player finds his new towers in his deck, as long as it has room for all that he owns.
static void AutoAddCardsToDeck(GameProgressManager& player, const Bag& rewards)
{
    const CardsState& cards = *player.CurrentProgress().CardsState;
    const int deckSize = player.CurrentProgress().GetConfig()->Battle->TowerDeckSize;
    if (cards.NumberOfUniqueTowers() > deckSize)
        return;
    TowerDeckEditHelper helper(player);
    const auto isInDeck = [&](const CardsState::Deck& deck, const CardConfigId& card) {
        return std::any_of(deck.begin(), deck.end(),
            [&](const CardInstanceId& id) { return GLH::Resolve(id, cards.OwnedCards)->Definition.ConfigId == card; });
    };
    CardsState::Deck deck = helper.Deck();
    for (const BagEntry& reward : rewards.Contents) {
        const CardConfigId& card = reward.Id.AsCardConfigId();
        if (!card.AsTowerConfigId() || isInDeck(deck, card) || deck.Count() >= deckSize)
            continue;
        const CardsState::CardList owned = cards.GetOwnedCardsById(card);
        if (!owned.IsEmpty())
            deck.Add(owned.First()->Id);
    }
    if (deck != helper.Deck() && helper.CanUpdateDeck(deck) == OperationResult::Ok)
        helper.UpdateDeck(deck);
}

static void AddRewardsToProgress(GameProgressManager& player, const Bag& rewards)
{
    player.CollectPendingMilestoneReward();
    if (player.CurrentTutorialStep() != TutorialStepId::ChestCollectionDetailsClaim)
        return;
    AutoAddCardsToDeck(player, rewards);
    player.AdvanceOrCompleteCurrentTutorial();
}

void ChestOpeningActivity::ShowClaimBagDialog()
{
    ResumeParentActivity();
    // Until the player claims them, he may look at so much else that this screen is unloaded.
    ActivityManager->ShowClaimBagDialog(_rewards, {},
        WhileAlive(_gameProgressManager,
            [player = _gameProgressManager, rewards = _rewards] { AddRewardsToProgress(*player, rewards); }));
    if (_gameProgressManager->CurrentTutorialStep() != TutorialStepId::ChestCollectionDetails)
        return;
    ActivityManager->BlockPlayerInput(Shade::Dark);
    ActivityManager->ShowCurrentTutorialStepStory([player = _gameProgressManager] {
        if (player)
            player->AdvanceOrCompleteCurrentTutorial();
    });
}

} // namespace Client
