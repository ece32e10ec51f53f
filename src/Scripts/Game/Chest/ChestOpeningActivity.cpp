#include "ChestOpeningActivity.h"

#include "Configuration/ConfigurationManager.h"
#include "Core/ActivityManager.h"
#include "Core/GameProgressManager.h"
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
    describe.Inject("gameProgressManager", &ChestOpeningActivity::_gameProgressManager)
        .Inject("configurationManager", &ChestOpeningActivity::_configurationManager);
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
    ActivityManager->BlockPlayerInput(false);
    _gameProgressManager->AdvanceOrCompleteCurrentTutorial();
}

void ChestOpeningActivity::ShowClaimBagDialog()
{
    ResumeParentActivity();
    ActivityManager->ShowClaimBagDialog(_rewards, {}, WhileAlive(this, [this] { AddRewardsToProgress(); }));
    if (_gameProgressManager->CurrentTutorialStep() != TutorialStepId::ChestCollectionDetails)
        return;
    ActivityManager->BlockPlayerInput(true);
    ActivityManager->ShowCurrentTutorialStepStory([player = _gameProgressManager] {
        if (player)
            player->AdvanceOrCompleteCurrentTutorial();
    });
}

// ---- The reward ----------------------------------------------------------------------------------------------------

void ChestOpeningActivity::AddRewardsToProgress()
{
    _gameProgressManager->CollectPendingMilestoneReward();
    if (_gameProgressManager->CurrentTutorialStep() != TutorialStepId::ChestCollectionDetailsClaim)
        return;
    AutoAddTowersToDeck();
    _gameProgressManager->AdvanceOrCompleteCurrentTutorial();
}

void ChestOpeningActivity::AutoAddTowersToDeck()
{
    const CardsState& cards = *_gameProgressManager->CurrentProgress().CardsState;
    const int deckSize = _configurationManager->LogicConfiguration()->Battle->TowerDeckSize;
    if (cards.NumberOfUniqueTowers() > deckSize)
        return;
    TowerDeckEditHelper helper(*_gameProgressManager);
    const auto isInDeck = [&](const CardsState::Deck& deck, const CardConfigId& card) {
        return std::any_of(deck.begin(), deck.end(),
            [&](const CardInstanceId& id) { return GLH::Resolve(id, cards.OwnedCards)->Definition.ConfigId == card; });
    };
    CardsState::Deck deck = helper.Deck();
    for (const BagEntry& reward : _rewards.Contents) {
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

} // namespace Client
