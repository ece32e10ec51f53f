#pragma once

#include "Core/Screens/Activity.h"
#include "IDeckEditHelper.h"

namespace GameLogic {

class LogicConfiguration;

} // namespace GameLogic

namespace Client {

class ConfigurationManager;
class DeckEditViewController;

/// Where the player puts one of his decks together. Nothing changes until he saves it.
class DeckEditActivity final : public Activity {
    DESCRIBED_CLASS(DeckEditActivity, Activity);

public:
    using Deck = IDeckEditHelper::CardInstanceIds;

    /// The weaknesses are those of the monsters that will come. The action follows every deck that was saved, also an
    /// unchanged one.
    void Configure(GameLogic::CardType deckType, GameLogic::List<GameLogic::DamageType> monsterWeaknesses = {},
        std::function<void()> onDeckChanged = nullptr);

    const IDeckEditHelper& DeckEditHelper() const { return *_deckEditHelper; }
    const GameLogic::List<GameLogic::DamageType>& MonsterWeaknesses() const { return _monsterWeaknesses; }
    const GameLogic::GameProgress& Progress() const;
    const GameLogic::CardsState& CardsState() const;
    const GameLogic::LogicConfiguration& LogicConfig() const;

    /// Says why not.
    bool ValidateDeck(const Deck& deck);
    /// The player has put a card into the deck or taken one out.
    void OnDeckSelectionChanged();
    void SubmitDeckAndClose(const Deck& deck);
    /// The deck stays as it was.
    void Close() { ResumeParentActivity(); }
    void ShowCardInformationDialog(const GameLogic::CardInstance& card);

    void HandleTutorialStepIfNeeded() override;

protected:
    void ResumeActivity() override;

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
    Engine::Handle<ConfigurationManager> _configurationManager;
};

} // namespace Client
