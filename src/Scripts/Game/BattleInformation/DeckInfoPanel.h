#pragma once

#include "Game/Cards/MiniCard.h"
#include "Support/IndexedSet.h"

namespace Client {

class GameProgressManager;

/// One of the player's decks as a row of small cards. Free slots are shown empty.
class DeckInfoPanel final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(DeckInfoPanel, QorCore::QorBehaviour);

public:
    struct Options {
        /// Also gets whether the card is a great pick. Without it the cards ignore taps.
        std::function<void(const GameLogic::CardInstance&, bool isGreatPick)> OnCardClick;
        std::function<void(const GameLogic::CardInstance&, bool isGreatPick)> OnCardLongClick;
        /// Of the coming monsters. Towers that counter them are marked once the first lesson is completed.
        Support::IndexedSet<GameLogic::DamageType> MonsterDamageTypes;
        bool HideRarity = false;
        bool HideLevelUpIndicator = false;
    };
    void Initialize(GameLogic::CardType cardType, const Options& options);

    /// The empty slots flash red.
    void FlashMissingCards();

private:
    void AddCard(
        Engine::SceneObject& slot, const GameLogic::CardInstance& card, bool isGreatPick, const Options& options) const;

    Engine::Handle<MiniCard> _cardTemplate;
    Support::List<Engine::Handle<Engine::Image>> _slots;
    Engine::Handle<GameProgressManager> _gameProgressManager;
};

} // namespace Client
