#pragma once

#include "AbstractPvpResultsDialog.h"

namespace Client {

/// Tells who attacked the player's monsters while he was away, and what it brought or cost him.
class AsyncPvpBattleResultsDialog final : public AbstractPvpResultsDialog {
    DESCRIBED_CLASS(AsyncPvpBattleResultsDialog, AbstractPvpResultsDialog);

public:
    void ConfigureDialog(const Results& unseenPvpResults, int trophyChange);

    std::string TrackingId() const override { return "AsyncPvpBattleResultsDialog"; }

private:
    Engine::Handle<QorCore::QorTextUI> _total;
};

} // namespace Client
