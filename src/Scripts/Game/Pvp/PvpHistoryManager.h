#pragma once

#include "Engine/Core/Event.h"
#include "GameLogic/Operations/PendingOperation.h"
#include "GameLogic/Pvp/PvpResult.h"
#include "QorCore/Components/QorBehaviour.h"

namespace Networking {

class PvpHistoryResponse;

} // namespace Networking

namespace Client {

class ConfigurationManager;
class GameProgressManager;
class ServerConnector;

/// The results of the player's latest duels: a copy of the server's history, which is requested again whenever the
/// server has corrected the player's progress.
class PvpHistoryManager final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(PvpHistoryManager, QorCore::QorBehaviour);

public:
    using Results = Support::List<Support::Ref<GameLogic::PvpResult>>;

    void Initialize() override;

    /// Null while it is being requested.
    Support::Ref<const GameLogic::PvpHistory> RequestHistory();
    /// A history has come from the server.
    Engine::Event<const GameLogic::PvpHistory&> OnHistoryUpdated;

    /// For when another player uses this device.
    void ForgetPlayer();
    void AddOwnResult(const Support::Ref<GameLogic::PvpResult>& result);
    /// Adds attacks on the player to the history, and returns those that are recent enough to be shown.
    Results ProcessPendingOperations(const Support::List<Support::Ref<GameLogic::PendingOperation>>& operations);

private:
    Support::Ref<GameLogic::PvpHistory> LoadHistory() const;
    void Save() const;
    void Clear();
    void RefreshHistory();
    void TakeOver(const Networking::PvpHistoryResponse& response);
    void InitHistory(GameLogic::PvpHistory& history) const;

    Engine::Handle<ConfigurationManager> _configurationManager;
    Engine::Handle<GameProgressManager> _gameProgressManager;
    Engine::Handle<ServerConnector> _serverConnector;

    Support::Ref<GameLogic::PvpHistory> _history;
    /// Results that came while there was no history.
    Results _queuedResults;
    bool _refreshing = false;
};

} // namespace Client
