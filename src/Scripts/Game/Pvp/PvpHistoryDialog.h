#pragma once

#include "AbstractPvpResultsDialog.h"

namespace Client {

class PvpHistoryManager;
class ServerConnector;

/// The player's latest duels, newest first.
class PvpHistoryDialog final : public AbstractPvpResultsDialog {
    DESCRIBED_CLASS(PvpHistoryDialog, AbstractPvpResultsDialog);

public:
    std::string TrackingId() const override { return "PvpHistoryDialog"; }
    void PrepareDialog() override;

    void OnPvpHistoryUpdated(const GameLogic::PvpHistory& history);

private:
    /// At once, or when the server has sent it.
    void ShowHistory();

    /// Shown for an empty history.
    Engine::Handle<Engine::SceneObject> _quiet;
    Engine::Handle<PvpHistoryManager> _pvpHistoryManager;
    Engine::Handle<ServerConnector> _serverConnector;
};

} // namespace Client
