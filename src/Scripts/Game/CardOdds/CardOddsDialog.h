/*
 * Declares the dialog that lists card odds and the hooks that derived dialogs build on. A caller
 * hands over the rolls with Configure, PrepareDialog makes cells and a grid from them, and OnFrame
 * keeps the grid running. Derived classes can read the rolls and switch between them.
 */
#pragma once

#include "CardRollOdds.h"
#include "Core/Dialogs/AbstractDialog.h"
#include "MiniCardInOddsEntry.h"

namespace Client {

class ActivityManager;
class GameProgressManager;

/// Shows how likely each card is, the rare ones first.
class CardOddsDialog : public AbstractDialog {
    DESCRIBED_CLASS(CardOddsDialog, AbstractDialog);

public:
    /// The cells of one roll with their names.
    using Cells = Support::List<std::pair<std::string, Support::Ref<MiniCardInOddsEntryConfiguration>>>;

    /// There is at least one roll.
    void Configure(const QorCore::TextKey& title, const QorCore::TextKey& message, Support::List<CardRollOdds> rolls);

    // Derived dialogs share this id unless they override it.
    std::string TrackingId() const override { return "CardPackOdds"; }
    void PrepareDialog() override;

protected:
    void OnFrame() override;

    // Counts from 0 in the order given to Configure. PrepareDialog must have run, as this uses its
    // grid and cells.
    void ShowRoll(int roll);
    /// The visible part of the list.
    Engine::Rectangle& Window() const { return *Engine::Rectangle::Of(_scrollView->Object()); }
    const Support::List<CardRollOdds>& CardRollOddsList() const { return _cardRollOddsList; }
    const GameLogic::LogicConfiguration& Rules() const;
    // The type needs its namespace here, because inside the class the name means this method.
    Client::ActivityManager& ActivityManager() const { return *_activityManager; }
    const GameLogic::GameProgress& Progress() const;

private:
    Cells PrepareRoll(const CardRollOdds& odds) const;
    void AddGroup(Cells& cells, GameLogic::RarityType rarity, GameLogic::EntityType type, Cells cards) const;

    Engine::Handle<QorCore::QorTextUI> _title;
    Engine::Handle<QorCore::QorTextUI> _message;
    Engine::Handle<Engine::ScrollView> _scrollView;
    Engine::Handle<Engine::SceneObject> _cardTemplate;
    Engine::Handle<Engine::SceneObject> _rarityTitleTemplate;
    Engine::Handle<GameProgressManager> _gameProgressManager;
    Engine::Handle<Client::ActivityManager> _activityManager;

    Support::List<CardRollOdds> _cardRollOddsList;
    // Parallel to the list of rolls: the cells at an index belong to the roll at that index.
    Support::List<Cells> _configurationsPerRoll;
    // Null until PrepareDialog creates it.
    std::unique_ptr<PooledGridScroll<std::string, MiniCardInOddsEntryConfiguration, MiniCardInOddsEntry>> _grid;
};

} // namespace Client
