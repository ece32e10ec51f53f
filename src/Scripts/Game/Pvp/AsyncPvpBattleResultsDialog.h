#pragma once

#include "AbstractPvpResultsDialog.h"

namespace Client {

/// Attacks on the player's monsters since the last visit, and the trophies won or lost by them.
class AsyncPvpBattleResultsDialog final : public AbstractPvpResultsDialog {
    DESCRIBED_CLASS(AsyncPvpBattleResultsDialog, AbstractPvpResultsDialog);

public:
    void ConfigureDialog(const Results& unseenPvpResults, int trophyChange);

    std::string TrackingId() const override { return "AsyncPvpBattleResultsDialog"; }

private:
    Engine::Handle<QorCore::QorTextUI> _total;
};

} // namespace Client
