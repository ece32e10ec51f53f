#pragma once

#include "Core/Screens/Activity.h"
#include "IDeckEditHelper.h"

namespace GameLogic {

class LogicConfiguration;

} // namespace GameLogic

namespace Client {

class DeckEditViewController;

/// Edits one of the player's decks. Nothing changes before it is saved.
class DeckEditActivity final : public Activity {
    DESCRIBED_CLASS(DeckEditActivity, Activity);

public:
    using Deck = IDeckEditHelper::CardInstanceIds;

    /// The weaknesses are those of the coming monsters. The action runs after each save, even of an unchanged deck.
    void Configure(GameLogic::CardType deckType, GameLogic::List<GameLogic::DamageType> monsterWeaknesses = {},
        std::function<void()> onDeckChanged = nullptr);

    const IDeckEditHelper& DeckEditHelper() const { return *_deckEditHelper; }
    const GameLogic::List<GameLogic::DamageType>& MonsterWeaknesses() const { return _monsterWeaknesses; }
    const GameLogic::GameProgress& Progress() const;
    const GameLogic::CardsState& CardsState() const;
    const GameLogic::LogicConfiguration& LogicConfig() const;

    /// Tells the player what is wrong with the deck, if anything.
    bool ValidateDeck(const Deck& deck);
    void OnDeckSelectionChanged();
    void SubmitDeckAndClose(const Deck& deck);
    /// Without saving.
    void Close() { ResumeParentActivity(); }
    void ShowCardInformationDialog(const GameLogic::CardInstance& card);

    void HandleTutorialStepIfNeeded() override;

private:
    DeckEditViewController& DeckView() const;
    void UpdateDeck(const Deck& deck);

    // The lesson about a new card in the deck.

    void LeadToWorstCardInDeck();
    void LeadToBestNewCard();

    std::unique_ptr<IDeckEditHelper> _deckEditHelper;
    GameLogic::List<GameLogic::DamageType> _monsterWeaknesses;
    std::function<void()> _onDeckChanged;
    Engine::Handle<GameProgressManager> _gameProgressManager;
};

} // namespace Client
