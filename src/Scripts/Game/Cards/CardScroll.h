#pragma once

#include "CardInScroll.h"
#include "QorCore/Components/QorBehaviour.h"

namespace Client {

class ActivityManager;
class ConfigurationManager;

/// Shows cards of the player in a grid, the best ones first. It fills the scroll view on its object.
class CardScroll final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(CardScroll, QorCore::QorBehaviour);

public:
    using Grid = PooledGridScroll<GameLogic::CardInstanceId, CardInScrollGridEntryConfiguration, CardInScroll>;
    using CardAction = std::function<void(const GameLogic::CardInstance&)>;

    struct Look {
        /// All can be used without it.
        std::function<CardStatus(const GameLogic::CardInstance&)> GetCardStatus;
        /// What the monsters to come are weak against; towers with it are great picks.
        Support::List<GameLogic::DamageType> MonsterWeaknesses;
        bool UseMiniCards = false;
        CardSortingMode SortingMode = CardSortingMode::BestFirst;
        bool ShowLevelUpIndicator = false;
        // The first ones stay.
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
    /// Brings a card into sight and gives what shows it, for lessons to point at.
    CardInScroll& ScrollTo(const GameLogic::CardInstanceId& id) { return _pooledGridScroll->ScrollTo(id); }
    void ScrollToTop();
    /// Whether it moves.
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

    std::unique_ptr<Grid> _pooledGridScroll;
};

} // namespace Client
