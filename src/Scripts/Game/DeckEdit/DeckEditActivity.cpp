/*
 * Applies the rules for editing a deck, while the view holds the cards being chosen. Configure
 * picks a helper for monsters or towers and has to run first, as there is no helper before. The
 * view asks ValidateDeck about each card to be added and passes the final deck to
 * SubmitDeckAndClose, where the helper stores it. The rest drives the lessons: a change of the
 * selection moves them on, and HandleTutorialStepIfNeeded sets up what the player may touch in the
 * current step.
 */
#include "DeckEditActivity.h"

#include "Core/Screens/ActivityManager.h"
#include "DeckEditViewController.h"
#include "Engine/Data/Describe.h"
#include "Game/CardInformation/CardInformationDialog.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/LogicConfiguration.h"
#include "MonsterDeckEditHelper.h"
#include "TowerDeckEditHelper.h"

namespace Client {

using namespace GameLogic;
using Engine::WhileAlive;

DESCRIBE_CLASS(DeckEditActivity)
{
    describe.Inject("gameProgressManager", &DeckEditActivity::_gameProgressManager);
}

void DeckEditActivity::Configure(
    CardType deckType, List<DamageType> monsterWeaknesses, std::function<void()> onDeckChanged)
{
    // The manager is dereferenced just below, so it has to be injected by then.
    EnsureInjection();
    if (deckType == CardType::Monster)
        _deckEditHelper = std::make_unique<MonsterDeckEditHelper>(*_gameProgressManager);
    else
        _deckEditHelper = std::make_unique<TowerDeckEditHelper>(*_gameProgressManager);
    _monsterWeaknesses = std::move(monsterWeaknesses);
    _onDeckChanged = std::move(onDeckChanged);
}

const GameProgress& DeckEditActivity::Progress() const
{
    return _gameProgressManager->CurrentProgress();
}

const CardsState& DeckEditActivity::CardsState() const
{
    return *Progress().CardsState;
}

const LogicConfiguration& DeckEditActivity::LogicConfig() const
{
    return *Progress().GetConfig();
}

DeckEditViewController& DeckEditActivity::DeckView() const
{
    return static_cast<DeckEditViewController&>(*View());
}

void DeckEditActivity::ShowCardInformationDialog(const CardInstance& card)
{
    if (!_gameProgressManager->IsInLesson())
        ActivityManager->ShowCardInformationDialog(card.Definition, card.Id, {.IsUpgradingAllowed = true});
}

// ---- Saving --------------------------------------------------------------------------------------------------------

bool DeckEditActivity::ValidateDeck(const Deck& deck)
{
    using enum OperationResult;
    static const IndexedDictionary<OperationResult, std::string> notices {
        {DeckIsEmpty, "deckedit.notify.empty_deck"},
        {DeckSizeExceeded, "deckedit.notify.full_deck"},
        {DuplicateCardInDeck, "deckedit.notify.copy_already_in_deck"},
    };
    const OperationResult result = _deckEditHelper->CanUpdateDeck(deck);
    // A failure without an entry in the table gives no notice but still returns false.
    if (const std::string* const notice = notices.TryGetValue(result))
        ActivityManager->ShowLightweightNotification(*notice);
    return result == Ok;
}

void DeckEditActivity::UpdateDeck(const Deck& deck)
{
    // An equal deck is not passed on, so saving without a change causes no update.
    if (_deckEditHelper->CanUpdateDeck(deck) == OperationResult::Ok && deck != _deckEditHelper->Deck())
        _deckEditHelper->UpdateDeck(deck);
}

void DeckEditActivity::SubmitDeckAndClose(const Deck& deck)
{
    const bool isMonsterDeck = _deckEditHelper->DeckType() == CardType::Monster;
    // A monster deck has to be exactly full. If the size were 5, a deck of 4 would bring the
    // notice and close the screen without saving; in the step PvpMonsterDeckSave the screen stays
    // open instead. Tower decks go straight to the validation.
    if (isMonsterDeck && deck.Count() != LogicConfig().Battle->MonsterDeckSize) {
        ActivityManager->ShowLightweightNotification("deckedit.notify.not_enough_cards");
        if (_gameProgressManager->CurrentTutorialStep() != TutorialStepId::PvpMonsterDeckSave)
            ResumeParentActivity();
        return;
    }
    if (!ValidateDeck(deck))
        return;
    UpdateDeck(deck);
    ResumeParentActivity(_onDeckChanged);
}

// ---- Lessons -------------------------------------------------------------------------------------------------------

void DeckEditActivity::OnDeckSelectionChanged()
{
    const TutorialStepId step = _gameProgressManager->CurrentTutorialStep();
    // Both steps wait for a change of the deck. Whether a card was added or removed isn't tested
    // here: the forced tap on a certain card decides that.
    if (step != TutorialStepId::AddToDeckRemoveCard && step != TutorialStepId::AddToDeckAddCard)
        return;
    ActivityManager->BlockPlayerInput(Shade::Dark);
    _gameProgressManager->AdvanceOrCompleteCurrentTutorial();
}

void DeckEditActivity::HandleTutorialStepIfNeeded()
{
    using enum TutorialStepId;
    // The lesson about duels may be pending while the player edits the towers.
    const TutorialStepId step = _gameProgressManager->CurrentTutorialStep();
    const bool isAboutMonsters = step == PvpUnlockedGoToPvp || step == PvpMonsterDeckSave;
    if (isAboutMonsters && _deckEditHelper->DeckType() != CardType::Monster)
        return;
    switch (step) {
    // This step has nothing to wait for and is over as soon as it is handled.
    case AddToDeckDeckEdit:
        ActivityManager->EndStory();
        ActivityManager->BlockPlayerInput(Shade::Dark);
        return _gameProgressManager->AdvanceOrCompleteCurrentTutorial();
    case AddToDeckRemoveCard:
        ActivityManager->ShowCurrentTutorialStepStory();
        return LeadToWorstCardInDeck();
    case AddToDeckAddCard:
        ActivityManager->EndStory();
        return LeadToBestNewCard();
    case AddToDeckSave:
        return ActivityManager->ForcePlayerTap(
            DeckView().SaveButton().Rectangle(), PointerDirection::Down, Shade::None);
    case PvpUnlockedGoToPvp:
        ActivityManager->AllowAllPlayerInput();
        ActivityManager->EndStory();
        return _gameProgressManager->AdvanceOrCompleteCurrentTutorial();
    case PvpMonsterDeckSave:
        ActivityManager->BlockPlayerInput(Shade::Dark);
        // The input stays blocked until the callback gives it back, which it does only if the
        // activity still exists.
        return ActivityManager->ShowCurrentTutorialStepStory(
            WhileAlive(this, [this] { ActivityManager->AllowAllPlayerInput(); }));
    case PvpBattle:
        return ActivityManager->AllowAllPlayerInput();
    default:
        return;
    }
}

void DeckEditActivity::LeadToWorstCardInDeck()
{
    const Card* worst = nullptr;
    for (const auto& [slot, card] : DeckView().MiniCardsInDeck()) {
        const auto rarityOf = [&](const Card& shown) { return shown.Definition().GetRarity(LogicConfig()); };
        // The strict comparison keeps the first of several equal cards: of rarities 2, 1 and 1 the
        // second card is chosen.
        if (!worst || rarityOf(card->Card()) < rarityOf(*worst))
            worst = &card->Card();
    }
    ActivityManager->ForcePlayerTap(worst->Button()->Rectangle(), PointerDirection::Up, Shade::Dark);
}

void DeckEditActivity::LeadToBestNewCard()
{
    const BattleConfiguration& battle = *LogicConfig().Battle;
    IndexedSet<CardConfigId> cardsInDeck;
    // Taken from the saved deck, not from the cards in the view. A card that the player has just
    // removed is still in it and so isn't offered again. Comparing the ConfigId rules out other
    // copies of these cards as well.
    for (const CardInstanceId& id : _deckEditHelper->Deck())
        cardsInDeck.Add(GLH::Resolve(id, CardsState().OwnedCards)->Definition.ConfigId);
    Ref<const CardInstance> best;
    for (const auto& card : _deckEditHelper->OwnedCards().Values()) {
        const CardConfigId& id = card->Definition.ConfigId;
        const auto rarityOf
            = [&](const CardInstance& owned) { return battle.GetCardRarity(owned.Definition.ConfigId); };
        // A card without a visible entry can't be tapped and is passed over. Among equals the last
        // one wins: of rarities 1, 3 and 3 it is the third.
        const auto* const entry = DeckView().CardScroll().GetEntry(card->Id);
        if (entry && entry->IsVisible() && !cardsInDeck.Contains(id) && (!best || rarityOf(*card) >= rarityOf(*best)))
            best = card;
    }
    // With no new card to offer the step is skipped, or the lesson would wait for a tap that can't
    // come.
    if (!best)
        return _gameProgressManager->AdvanceOrCompleteCurrentTutorial();
    // Scrolls first, as the forced tap needs the rectangle of the entry that is then shown.
    const CardInScroll& shown = DeckView().CardScroll().ScrollTo(best->Id);
    ActivityManager->ForcePlayerTap(shown.Card().Button()->Rectangle(), PointerDirection::Up, Shade::Dark);
}

} // namespace Client
