/*
 * Declares a dialog around a deck panel: PrepareDialog fills the panel and uses the injected
 * activity manager to answer clicks on its cards.
 */
#pragma once

#include "Core/Dialogs/AbstractDialog.h"

namespace Client {

class ActivityManager;
class DeckInfoPanel;

/// The deck that the player fights with.
class BattleDeckInfoDialog final : public AbstractDialog {
    DESCRIBED_CLASS(BattleDeckInfoDialog, AbstractDialog);

public:
    std::string TrackingId() const override { return "DeckInfoDialog"; }
    void PrepareDialog() override;

private:
    Engine::Handle<DeckInfoPanel> _deckInfoPanel;
    Engine::Handle<ActivityManager> _activityManager;
};

} // namespace Client
