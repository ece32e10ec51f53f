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

/// Knows how the player's latest battles against others ended. It keeps a copy of the server's history, which it
/// fetches again whenever the server has corrected the player's progress.
class PvpHistoryManager final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(PvpHistoryManager, QorCore::QorBehaviour);

public:
    using Results = Support::List<Support::Ref<GameLogic::PvpResult>>;

    void Initialize() override;

    /// Null while it is being fetched.
    Support::Ref<const GameLogic::PvpHistory> RequestHistory();
    /// After a history has come from the server.
    Engine::Event<const GameLogic::PvpHistory&> OnHistoryUpdated;

    /// Somebody else plays on this device.
    void ForgetPlayer();
    void AddOwnResult(const Support::Ref<GameLogic::PvpResult>& result);
    /// Takes the results of those who attacked the player, and gives the ones that are not too old to be told.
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
    /// What has happened while there is no history.
    Results _queuedResults;
    /// How many requests the server has yet to answer on this connection. Only the last answer counts.
    int _unansweredRequests = 0;
};

} // namespace Client
