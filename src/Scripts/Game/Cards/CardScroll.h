#pragma once

#include "CardInScroll.h"
#include "QorCore/Components/QorBehaviour.h"

namespace Client {

class ActivityManager;
class ConfigurationManager;

/// A grid of the player's cards, in the scroll view on its object.
class CardScroll final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(CardScroll, QorCore::QorBehaviour);

public:
    using Grid = PooledGridScroll<GameLogic::CardInstanceId, CardInScrollGridEntryConfiguration, CardInScroll>;
    using CardAction = std::function<void(const GameLogic::CardInstance&)>;

    struct Look {
        /// Without it every card is Ok.
        std::function<CardStatus(const GameLogic::CardInstance&)> GetCardStatus;
        /// Of the coming monsters. Towers of these damage types are marked as great picks.
        Support::List<GameLogic::DamageType> MonsterWeaknesses;
        bool UseMiniCards = false;
        CardSortingMode SortingMode = CardSortingMode::BestFirst;
        bool ShowLevelUpIndicator = false;
        // Only the first call of Configure sets these.
        std::optional<GridPadding> Padding;
        std::optional<GridSpacing> Spacing;
    };

    void Configure(const Support::List<Support::Ref<const GameLogic::CardInstance>>& availableCards,
        CardAction onCardClicked, CardAction onCardLongClicked, const Look& look);

    /// Null for a card that is not among them.
    const Grid::GridScrollEntry* GetEntry(const GameLogic::CardInstanceId& id) const
    {
        return _pooledGridScroll->GetEntry(id);
    }
    const Support::List<Grid::GridScrollEntry>& Entries() const { return _pooledGridScroll->Entries(); }
    /// After the player has chosen a card or let it go.
    void RefreshStatuses();
    /// Scrolls to a card and returns the cell that shows it, for lessons to point at.
    CardInScroll& ScrollTo(const GameLogic::CardInstanceId& id) { return _pooledGridScroll->ScrollTo(id); }
    void ScrollToTop();
    /// Whether the grid is scrolling.
    bool IsDragging() const;

protected:
    void OnFrame() override;

private:
    Support::Ref<CardInScrollGridEntryConfiguration> MakeEntry(
        const Support::Ref<const GameLogic::CardInstance>& card, const CardAction& onLongClick, const Look& look) const;

    Engine::Handle<Engine::SceneObject> _cardTemplate;
    Engine::Handle<Engine::SceneObject> _miniCardTemplate;
    Engine::Handle<ActivityManager> _activityManager;
    Engine::Handle<ConfigurationManager> _configurationManager;

    std::function<CardStatus(const GameLogic::CardInstance&)> _getCardStatus;
    std::unique_ptr<Grid> _pooledGridScroll;
};

} // namespace Client
