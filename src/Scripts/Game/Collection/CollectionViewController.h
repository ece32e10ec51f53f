#pragma once

#include "CollectionActivity.h"
#include "CommonUI/Buttons/GenericButton.h"
#include "CommonUI/Buttons/Tabs.h"
#include "Core/Screens/ActivityView.h"
#include "Game/Cards/CardScroll.h"

namespace Client {

/// The cards in rows, with a tab for each kind, and the way to their deck.
class CollectionViewController final : public ActivityView<CollectionActivity> {
    DESCRIBED_CLASS(CollectionViewController, ActivityView<CollectionActivity>);

public:
    void PrepareView() override;
    void RefreshView() override;
    void EnterView() override;

    // What lessons point to.

    Client::CardScroll& CardScroll() const { return *_cardScroll; }
    GenericButton& DeckButton() const { return *_editDeckButton; }

private:
    void OnTabSwitched(TabType tab);

    Engine::Handle<Tabs> _tabs;
    /// The visible part of the list.
    Engine::Handle<Engine::Rectangle> _window;
    Engine::Handle<Client::CardScroll> _cardScroll;
    Engine::Handle<GenericButton> _editDeckButton;
};

} // namespace Client
