/*
 * Shows the activity's cards in a scrolling list below the tabs. Preparing sets up the layout and
 * tabs, entering subscribes to tab switches, and refreshing fills the list from the activity's
 * current tab. The tab itself is kept in the activity, so this view writes it there and then reads
 * the cards back.
 */
#include "CollectionViewController.h"

#include "Engine/Data/Describe.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Pvp/PvpConfiguration.h"

namespace Client {

using namespace GameLogic;

DESCRIBE_CLASS(CollectionViewController)
{
    describe.Field("tabs", &CollectionViewController::_tabs)
        .Field("window", &CollectionViewController::_window)
        .Field("cards", &CollectionViewController::_cardScroll)
        .Field("editDeck", &CollectionViewController::_editDeckButton);
}

void CollectionViewController::PrepareView()
{
    using enum TabType;
    // Without duels the tabs are hidden and the window's top edge moves up by 145, from -400 to
    // -255, to use their space.
    constexpr float TopBelowTabs = -400, TopWithoutTabs = -255;
    const GameProgress& progress = Activity().Progress();
    const bool hasDuels = progress.GetConfig()->Pvp->Enabled;
    Tabs::TabTypes enabledTabs {CollectionTowers};
    // Duels can be configured but still locked for this player. Then the monsters tab is visible
    // and not enabled.
    if (progress.PvpEnabledAndUnlocked())
        enabledTabs.Add(CollectionMonsters);
    _tabs->Object().SetActive(hasDuels);
    _tabs->SetupTabs({CollectionTowers, CollectionMonsters}, enabledTabs);
    _tabs->SwitchTab(Activity().CurrentTab);

    _window->SetOffsetMax({_window->OffsetMax().X, hasDuels ? TopBelowTabs : TopWithoutTabs});
    _cardScroll->ScrollToTop();
    _editDeckButton->SetOnClick([this] { Activity().EditDeck(); });
}

void CollectionViewController::EnterView()
{
    Activity().Heard.Add(_tabs, &Tabs::OnTabSwitched, [this](TabType tab) { OnTabSwitched(tab); });
}

/// Also runs when a dialog above has closed.
void CollectionViewController::RefreshView()
{
    // Undoes the lock that showInformation sets when it opens a card.
    _editDeckButton->Button().SetIsInteractable(true);
    const auto showInformation = [this](const CardInstance& card) {
        Activity().ShowCardInformationDialog(card);
        _editDeckButton->Button().SetIsInteractable(false);
    };
    const CardsState& cards = *Activity().Progress().CardsState;
    _cardScroll->Configure(Activity().GetShownCards(), showInformation, nullptr,
        {.GetCardStatus
            = [&cards](
                  const CardInstance& card) { return cards.IsCardInDeck(card) ? CardStatus::InDeck : CardStatus::Ok; },
            .ShowLevelUpIndicator = true,
            .Padding = GridPadding {10, 10, 60, 100}});
}

// The order matters: badges are cleared for the old tab, then the tab changes, and only then is
// the list filled, since both ends read CurrentTab.
void CollectionViewController::OnTabSwitched(TabType tab)
{
    Activity().MarkHighlightedItemsSeen();
    Activity().CurrentTab = tab;
    _cardScroll->ScrollToTop();
    RefreshView();
}

} // namespace Client
