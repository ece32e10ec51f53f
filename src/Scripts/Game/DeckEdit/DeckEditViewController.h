#pragma once

#include "CommonUI/Buttons/GenericButton.h"
#include "Core/Screens/ActivityView.h"
#include "DeckEditActivity.h"
#include "Game/Cards/CardScroll.h"
#include "MiniCardInDeck.h"

#include <map>

namespace Client {

/// The deck above the cards that may go into it. A tap moves a card from one to the other.
class DeckEditViewController final : public ActivityView<DeckEditActivity> {
    DESCRIBED_CLASS(DeckEditViewController, ActivityView<DeckEditActivity>);

public:
    void PrepareView() override;
    void RefreshView() override;

    /// By the index of the slot; free slots have no entry.
    const std::map<int, Engine::Handle<MiniCardInDeck>>& MiniCardsInDeck() const { return _miniCardsInDeck; }

    // What lessons point to.

    Client::CardScroll& CardScroll() const { return *_cardScroll; }
    GenericButton& SaveButton() const { return *_saveButton; }
    /// The first card of that kind in the deck, or null.
    Engine::Rectangle* GetCardTransformFromSelectedCards(const GameLogic::CardConfigId& card) const;

private:
    using Deck = DeckEditActivity::Deck;
    using Slot = std::map<int, Engine::Handle<MiniCardInDeck>>::const_iterator;

    /// What would be saved now.
    Deck WorkingDeck() const;
    /// The end when it is not in the deck.
    Slot FindInDeck(const GameLogic::CardInstanceId& id) const;
    /// None when all are taken.
    std::optional<int> NextAvailableIndex() const;
    CardStatus GetCardStatus(const GameLogic::CardInstance& card) const;

    void ShowWaves(bool isMonsterDeck);
    void InitDeck();
    MiniCardInDeck& InitDeckCard(int slot, const GameLogic::CardInstanceId& id);
    void Show(Card& face, const GameLogic::CardInstanceId& id);

    void OnCardClicked(const GameLogic::CardInstance& card);
    void AddToDeck(const GameLogic::CardInstance& card);
    void RemoveFromDeck(Slot slot);
    static Engine::Routine DestroyCardFromDeckSlot(Engine::Handle<MiniCardInDeck> card);
    void OnDeckUpdated();

    Engine::Handle<MiniCardInDeck> _cardInDeckTemplate;
    /// In display order.
    Support::List<Engine::Handle<Engine::Rectangle>> _cardSlots;
    Engine::Handle<Engine::SceneObject> _lockTemplate;
    /// Shines behind a card that comes into the deck.
    Engine::Handle<Engine::SceneObject> _landingLight;
    Engine::Handle<QorCore::QorTextUI> _title;
    Support::List<Engine::Handle<Engine::SceneObject>> _monsterWaveObjects;
    /// How much healthier the monsters of each wave are.
    Support::List<Engine::Handle<QorCore::QorTextUI>> _waveHealthBonusTexts;
    Engine::Handle<Client::CardScroll> _cardScroll;
    Engine::Handle<GenericButton> _saveButton;
    /// Says that the deck must be full.
    Engine::Handle<Engine::SceneObject> _monsterDeckHelperText;

    std::map<int, Engine::Handle<MiniCardInDeck>> _miniCardsInDeck;
    const QorCore::TaskTag _destroyCardTag {"DestroyCardFromDeckSlot"};
};

} // namespace Client
