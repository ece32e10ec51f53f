/*
 * Runs the screen that lists the player's cards, with CurrentTab choosing between towers and
 * monsters. The list, the type of badge and the deck editor all follow from that one field, which
 * the view writes when a tab is switched. Opening a card takes away its badge, and leaving the tab
 * or the screen clears the remaining ones. Tutorial steps are handled here too, by limiting input
 * to a button that the view exposes.
 */
#include "CollectionActivity.h"

#include "CollectionViewController.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "Game/CardInformation/CardInformationDialog.h"
#include "Game/Common/Badges/HighlightManager.h"
#include "Game/Common/MainMenu/OverlayMainMenu.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Tutorials/TutorialsConfiguration.h"

namespace Client {

using namespace GameLogic;

DESCRIBE_CLASS(CollectionActivity)
{
    describe.Inject("gameProgressManager", &CollectionActivity::_gameProgressManager)
        .Inject("highlightManager", &CollectionActivity::_highlightManager);
}

const GameProgress& CollectionActivity::Progress() const
{
    return _gameProgressManager->CurrentProgress();
}

// The cast is unchecked: the view must exist and must be a CollectionViewController.
CollectionViewController& CollectionActivity::CollectionView() const
{
    return static_cast<CollectionViewController&>(*View());
}

// Throws for a tab of another kind, whereas NewCards and EditDeck treat whatever isn't the
// monsters tab as towers.
CollectionActivity::CardList CollectionActivity::GetShownCards() const
{
    switch (CurrentTab) {
    case TabType::CollectionTowers:
        return Progress().CardsState->OwnedTowers().Values().ToList();
    case TabType::CollectionMonsters:
        return Progress().CardsState->OwnedMonsters().Values().ToList();
    default:
        throw GameLogicException("Unsupported tab " + ToText(CurrentTab));
    }
}

// ---- What is new ---------------------------------------------------------------------------------------------------

HighlightType CollectionActivity::NewCards() const
{
    return CurrentTab == TabType::CollectionMonsters ? HighlightType::NewMonster : HighlightType::NewTower;
}

// Reads CurrentTab, so it has to run before the tab changes. Afterwards it would clear the badges
// of the new tab and leave those of the old one.
void CollectionActivity::MarkHighlightedItemsSeen()
{
    _highlightManager->Clear(NewCards());
}

// ---- What the player does ------------------------------------------------------------------------------------------

void CollectionActivity::EnterActivity()
{
    MainMenuOverlay().SetLayout(MainMenuLayout::Collection);
}

void CollectionActivity::ShowCardInformationDialog(const CardInstance& card)
{
    _highlightManager->Remove(NewCards(), card.Id.ToString());
    ActivityManager->ShowCardInformationDialog(card.Definition, card.Id, {.IsUpgradingAllowed = true});
}

void CollectionActivity::EditDeck()
{
    if (CurrentTab == TabType::CollectionMonsters)
        ActivityManager->StartMonsterDeckEditActivity();
    else
        ActivityManager->StartTowerDeckEditActivity({});
}

// ---- Lessons -------------------------------------------------------------------------------------------------------

void CollectionActivity::HandleTutorialStepIfNeeded()
{
    using enum TutorialStepId;
    switch (_gameProgressManager->CurrentTutorialStep()) {
    case FirstLevelUpGoTo:
    case AddToDeckGoTo:
        // Arriving on this screen is all that these steps ask for. Input stays blocked meanwhile,
        // so the player can't wander off before the next step points somewhere.
        ActivityManager->EndStory();
        ActivityManager->BlockPlayerInput(Shade::Dark);
        return _gameProgressManager->AdvanceOrCompleteCurrentTutorial();
    case FirstLevelUpPickCard:
    case FirstLevelUpLevelUp:
    case FirstLevelUpMoreLevelUp:
        return LeadToCardToLevelUp();
    case AddToDeckDeckEdit:
        return ActivityManager->ForcePlayerTap(
            CollectionView().DeckButton().Rectangle(), PointerDirection::Up, Shade::Dark);
    case AddToDeckSave:
        ActivityManager->EndStory();
        ActivityManager->AllowAllPlayerInput();
        return _gameProgressManager->AdvanceOrCompleteCurrentTutorial();
    default:
        return;
    }
}

/// The card's information continues the lesson. Without a card to level up, its steps are skipped.
void CollectionActivity::LeadToCardToLevelUp()
{
    const CardConfigId& id = Progress().GetConfig()->Tutorials->LevelUpTutorialConfig.CardToLevelUp;
    const CardList cards = Progress().CardsState->GetOwnedCardsById(
        id, [](const Ref<const CardInstance>& card) { return !card->Definition.IsLeveled(); });
    // Input may still be blocked by the step before, so it has to be allowed here: with no card to
    // tap, the player would be stuck.
    if (cards.IsEmpty()) {
        ActivityManager->AllowAllPlayerInput();
        return _gameProgressManager->AdvanceOrCompleteCurrentTutorial();
    }
    // Scrolling comes first because the forced tap takes the button's rectangle as it is at that
    // moment.
    const CardInScroll& card = CollectionView().CardScroll().ScrollTo(cards.First()->Id);
    ActivityManager->ForcePlayerTap(card.Card().Button()->Rectangle(), PointerDirection::Up, Shade::Dark);
}

} // namespace Client
