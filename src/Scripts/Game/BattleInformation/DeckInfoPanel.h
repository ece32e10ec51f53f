#pragma once

#include "Game/Cards/MiniCard.h"
#include "Support/IndexedSet.h"

namespace Client {

class ConfigurationManager;
class GameProgressManager;

/// One of the player's decks as a row of small cards. Places that he could fill but hasn't stay empty.
class DeckInfoPanel final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(DeckInfoPanel, QorCore::QorBehaviour);

public:
    struct Options {
        /// Hears whether the card is a great pick, too. Without it the cards are deaf.
        std::function<void(const GameLogic::CardInstance&, bool isGreatPick)> OnCardClick;
        std::function<void(const GameLogic::CardInstance&, bool isGreatPick)> OnCardLongClick;
        /// Of the monsters that will come. Towers that they fear are marked once the player knows the first lesson.
        Support::IndexedSet<GameLogic::DamageType> MonsterDamageTypes;
        bool HideRarity = false;
        bool HideLevelUpIndicator = false;
    };
    void Initialize(GameLogic::CardType cardType, const Options& options);

    /// The empty places change their colour for a moment.
    void FlashMissingCards();

private:
    void AddCard(
        Engine::SceneObject& slot, const GameLogic::CardInstance& card, bool isGreatPick, const Options& options) const;

    Engine::Handle<MiniCard> _cardTemplate;
    Support::List<Engine::Handle<Engine::Image>> _slots;
    Engine::Handle<ConfigurationManager> _configurationManager;
    Engine::Handle<GameProgressManager> _gameProgressManager;
};

} // namespace Client
