#pragma once

#include "CommonUI/Buttons/TabType.h"
#include "Core/Screens/Activity.h"
#include "GameLogic/Cards/CardsState.h"

namespace GameLogic {

enum class HighlightType;

} // namespace GameLogic

namespace Client {

class CollectionViewController;
class GameProgressManager;
class HighlightManager;

/// All cards of the player, which can be levelled up here.
class CollectionActivity final : public Activity {
    DESCRIBED_CLASS(CollectionActivity, Activity);

public:
    using CardList = GameLogic::CardsState::CardList;

    /// Towers or monsters.
    TabType CurrentTab = TabType::CollectionTowers;

    bool IsRootActivity() const override { return true; }
    Client::OverlayLayoutMode OverlayLayoutMode() const override { return OverlayLayoutMode::MainMenu; }
    QorCore::PlaylistType PlaylistType() const override { return QorCore::PlaylistType::Menu; }

    void HandleTutorialStepIfNeeded() override;

    const GameLogic::GameProgress& Progress() const;
    /// Those of the tab.
    CardList GetShownCards() const;
    void ShowCardInformationDialog(const GameLogic::CardInstance& card);
    void EditDeck();
    /// Clears the badges of the tab's new cards.
    void MarkHighlightedItemsSeen();

protected:
    void EnterActivity() override;
    void LeaveActivity() override { MarkHighlightedItemsSeen(); }

private:
    CollectionViewController& CollectionView() const;
    /// The badges of the tab.
    GameLogic::HighlightType NewCards() const;
    void LeadToCardToLevelUp();

    Engine::Handle<GameProgressManager> _gameProgressManager;
    Engine::Handle<HighlightManager> _highlightManager;
};

} // namespace Client
