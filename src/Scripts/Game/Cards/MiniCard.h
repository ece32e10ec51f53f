#pragma once

#include "Card.h"
#include "Game/Common/Badges/HighlightIndicator.h"

#include <optional>

namespace Client {

/// The small form of a card. Monsters met in levels wear a crest in place of stars.
class MiniCard final : public Card {
    DESCRIBED_CLASS(MiniCard, Card);

public:
    struct Look {
        bool IsPve = false;
        bool IsGreatPick = false;
        bool HideRarity = false;
        bool HideLevelUpIndicator = false;
    };

    /// A card that is only shown, as in rewards and in the decks of others.
    void Init(const GameLogic::CardDefinition& cardDefinition, std::function<void()> onClick = nullptr);
    /// The id is that of an owned card, which then shows a badge when it can be levelled up.
    void Init(const GameLogic::CardDefinition& cardDefinition, std::function<void()> onClick,
        std::function<void()> onLongClick, std::optional<GameLogic::CardInstanceId> cardInstanceId, const Look& look);

private:
    bool UseSmallMonsterPreview() const override { return true; }

    Engine::Handle<Engine::SceneObject> _eliteDecoration;
    Engine::Handle<Engine::SceneObject> _championDecoration;
    Engine::Handle<Engine::SceneObject> _bossDecoration;
    Engine::Handle<HighlightIndicator> _levelUpBadge;
};

} // namespace Client
