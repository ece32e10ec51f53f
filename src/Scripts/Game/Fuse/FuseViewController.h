#pragma once

#include "CommonUI/Buttons/GenericButton.h"
#include "CommonUI/Buttons/Tabs.h"
#include "Core/Screens/ActivityView.h"
#include "FuseActivity.h"
#include "FusePreview.h"
#include "FuseResults.h"
#include "Game/Cards/CardScroll.h"

namespace Client {

/// The cauldron with the places for the cards, the cards to choose from, and what becomes of them.
class FuseViewController final : public ActivityView<FuseActivity> {
    DESCRIBED_CLASS(FuseViewController, ActivityView<FuseActivity>);

public:
    void PrepareView() override;
    void RefreshView() override;
    void EnterView() override;

    /// Shows the cauldron, the cards to choose from, or the results.
    void SetFuseViewMode(ViewMode mode, bool animate);

    void RefreshSelectedCards();
    void RefreshFuseStatus();
    void RefreshPreview();
    void RefreshCardStatuses();

    FuseResults& Results() const { return *_results; }

    // What lessons point to.

    QorButton& FirstSlotButton() const { return *_emptySlotButtons.First(); }
    /// Brings a card into sight.
    CardInScroll& ScrollTo(const GameLogic::CardInstanceId& id) { return _cardScroll->ScrollTo(id); }
    GenericButton& OkButton() const { return *_okButton; }
    GenericButton& ActionButton() const { return *_actionButton; }
    Engine::Rectangle& Witch() const { return *_witch; }

private:
    void ShowCardsOfTab();

    Engine::Handle<Tabs> _tabs;
    Engine::Handle<QorCore::QorTextUI> _lockedText;
    Engine::Handle<Engine::Rectangle> _witch;
    Engine::Handle<Engine::Animator> _witchAnimator;
    Engine::Handle<FusePreview> _preview;
    Engine::Handle<GenericButton> _oddsButton;
    Engine::Handle<QorCore::QorTextUI> _oddsHighlightText;
    Engine::Handle<QorCore::QorTextUI> _helpText;
    Engine::Handle<GenericButton> _actionButton;
    Engine::Handle<GenericButton> _autoFillButton;
    /// Each card has a place beside the cauldron, and one above the cards to choose from.
    Support::List<Engine::Handle<QorButton>> _emptySlotButtons;
    Support::List<Engine::Handle<Engine::SceneObject>> _selectedCardParents;
    /// Behind the card of each place.
    Support::List<Engine::Handle<Engine::Image>> _originGlows;
    Engine::Handle<Card> _cardTemplate;
    /// From the cards into the cauldron, once all places are taken.
    Engine::Handle<Engine::SceneObject> _fuseMagic;
    Engine::Handle<Client::CardScroll> _cardScroll;
    Engine::Handle<GenericButton> _okButton;
    Engine::Handle<FuseResults> _results;

    bool _hasWelcomed = false;
};

} // namespace Client
