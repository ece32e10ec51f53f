#pragma once

#include "Card.h"
#include "CardSorter.h"
#include "CommonUI/Lists/PooledGridScroll.h"
#include "Game/Common/Badges/HighlightIndicator.h"

namespace Client {

/// How a card looks in a grid of cards, and what a tap does.
class CardInScrollGridEntryConfiguration final : public IGridScrollEntryConfig {
public:
    int Width() const override { return IsMini ? 130 : 190; }
    int Height() const override { return IsMini ? 170 : 270; }
    const Engine::SceneObject& Template() const override { return *CardTemplate; }

    Engine::Handle<const Engine::SceneObject> CardTemplate;
    bool IsMini = false;
    Support::Ref<const GameLogic::CardInstance> CardInstance;
    std::function<void(const GameLogic::CardInstance&)> OnClick;
    std::function<void(const GameLogic::CardInstance&)> OnLongClick;
    /// Explains beside the rectangle why the card can't be used.
    std::function<void(CardStatus, const Engine::Rectangle&)> ShowNotAllowedInformationBox;
    Client::CardStatus CardStatus {};
    bool IsGreatPick = false;
    CardSortingInfo SortingInfo;
    bool ShowLevelUpIndicator = false;
};

/// The cell of one card.
class CardInScroll final : public Engine::Component, public IGridScrollEntry<CardInScrollGridEntryConfiguration> {
    DESCRIBED_CLASS(CardInScroll, Engine::Component);

public:
    void SetConfiguration(const Support::Ref<CardInScrollGridEntryConfiguration>& config) override;

    Client::Card& Card() const { return *_card; }

private:
    Engine::Handle<Client::Card> _card;
    Support::List<Engine::Handle<Engine::SceneObject>> _notAllowedDimmers;
    // Each of these may be missing.
    Engine::Handle<QorButton> _notAllowedButton;
    Engine::Handle<HighlightIndicator> _newCardBadge;
    Engine::Handle<HighlightIndicator> _levelUpBadge;
};

} // namespace Client
