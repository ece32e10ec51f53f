#pragma once

#include "Core/Connection/DeviceAccount.h"
#include "Core/Connection/ReconnectLogic.h"
#include "Core/Connection/SessionActivityTrackingState.h"
#include "Engine/Core/Event.h"
#include "Networking/MessageHandler.h"
#include "Networking/Messages/ClientToServerMessage.h"
#include "Networking/Messages/ServerToClientMessage.h"
#include "Networking/Messages/SessionMessages.h"
#include "QorCore/Components/QorSingletonBehavior.h"
#include "Support/BsonObjectId.h"

#include <unordered_map>

namespace Networking {

class CheckPlayerNameResponse;
template <typename TI, typename TO> class TcpServerConnection;
class VerifyingTlsAuthentication;

} // namespace Networking

namespace Client {

class ConfigurationManager;
class CrashDetection;
class OnboardingTracker;

/// Keeps the connection to the game server and the account that it logs in with, and passes each received message to
/// the handler of its class.
class ServerConnector final : public QorCore::QorSingletonBehavior {
    DESCRIBED_CLASS(ServerConnector, QorCore::QorSingletonBehavior);

public:
    /// Gets "offline" when the connection was lost before the answer came, "network" when new connections brought no
    /// answer either, or the server's error code.
    using ErrorCallback = std::function<void(const std::string& code)>;

    ServerConnector();
    ~ServerConnector() override;

    void PostAwake() override;
    void Initialize() override;

    /// Requests a connection, which the next frame opens.
    void ReconnectIfNeeded(bool isNewSession);
    /// Received messages wait until this is called.
    void OnAppIniCompleted();
    /// Closes the connection and drops unread messages. Only ReconnectIfNeeded opens a new one.
    void CloseMainConnection();
    void Shutdown() { CloseMainConnection(); }
    /// Postpones the restart of the game after the loss of the connection. A screen that needs no server calls it in
    /// every frame.
    void GrantTimeToReconnect() { _reconnectLogic.GrantTime(); }

    /// Whether the player is logged in.
    bool MainServiceConnected() const;
    /// Whether an answer is awaited, or the connection itself.
    bool IsWaitingForServer() const;

    /// Expects no answer. A message that may not be dropped restarts the game when there is no connection.
    void SendMainServiceMessage(const Networking::ClientToServerMessage& message, bool canDropIfOffline);
    /// Expects an answer of one of these classes, and reconnects when it is overdue. Each handler stays until another
    /// one replaces it. Without an error callback a failure restarts the game. A request that isn't awaited, such as a
    /// report, never causes a reconnect; it needs an error callback.
    template <typename... Answers>
    void SendMainServiceRequest(const Networking::ClientToServerMessage& request,
        std::function<void(const Answers&)>... handlers, ErrorCallback onError = nullptr, bool isAwaited = true)
    {
        if (!VerifyMainServiceConnected(request, onError))
            return;
        (HandleMainServiceMessage<Answers>(std::move(handlers)), ...);
        Expect<Answers...>(request, std::move(onError), isAwaited);
        Send(request);
    }
    /// Replaces the handler of the class.
    template <typename T> void HandleMainServiceMessage(std::function<void(const T&)> handler)
    {
        _mainServiceMessageHandler.SetHandler(std::move(handler));
    }

    /// Asks the server whether the name is allowed. One of a wrong length is refused at once.
    void CheckPlayerName(const std::string& name,
        std::function<void(const Networking::CheckPlayerNameResponse&)> onAnswer, ErrorCallback onFailure);

    /// What the player tells support: the account's public id, if there is one.
    const std::string& DeviceId() const;
    bool IsRegistered() const { return !_account.DeviceId().empty(); }
    const Support::BsonObjectId& PlayerId() const { return _playerId; }
    const Networking::ConnectionBasedConfig& ConnectionBasedConfig() const { return _connectionBasedConfig; }
    /// For a sync-state request.
    int64_t GetNewHash();

    Client::SessionActivityTrackingState SessionActivityTrackingState;

    Engine::Event<const Networking::RegistrationResponse&> OnRegistrationComplete;
    /// Another player than before has logged in on this device. Fires before the service can be used.
    Engine::Event<> OnPlayerChanged;
    /// True when the service can be used, false when the connection is lost.
    Engine::Event<bool> OnMainServiceConnectionChanged;
    /// How many seconds the answer took.
    Engine::Event<float> OnLoginResponseReceived;
    Engine::Event<> OnNewSessionStarted;

protected:
    void OnFrame() override;
    void OnPause(bool isPaused) override;
    void OnDestroy() override;

private:
    using Connection
        = Networking::TcpServerConnection<Networking::ServerToClientMessage, Networking::ClientToServerMessage>;

    /// A request that has no answer yet.
    struct Request {
        std::string Frame;
        bool (*IsAnswer)(const Networking::ServerToClientMessage& message);
        /// May be absent.
        ErrorCallback OnError;
        bool IsAwaited;
        QorCore::RealTimer Wait;
    };

    // The connection.

    void StartConnecting();
    void HandleReceivedMessages();
    void LookAtReceivedMessage();
    void HandleMainServiceConnectionError(Networking::TcpServerConnectionState state, std::exception_ptr error);
    bool HandlePossibleRedirect();
    void EndConnection(const std::string& code, Networking::TcpServerConnectionState state, bool isInVain);
    void DropConnection();
    void Reconnect();
    /// None for no failure.
    std::optional<std::string> ExtractErrorCode(const std::exception_ptr& error) const;

    // Registration and login.

    void Register();
    void Login();
    template <typename Request> Request DescribeClient();
    void OnRegistrationResponse(const Networking::RegistrationResponse& response);
    void OnLoginResponse(const Networking::LoginResponse& response);
    void SetPlayerId(const Support::BsonObjectId& id);
    void SetConnectionBasedConfig(const Networking::ConnectionBasedConfig& config);

    void OnErrorResponse(const Networking::ErrorResponse& response);
    void OnPlayerBanned(const Networking::PlayerBannedResponse& response);

    // Sending.

    bool VerifyMainServiceConnected(
        const Networking::ClientToServerMessage& message, const ErrorCallback& onError) const;
    /// The connection fails when nothing follows a timed message within some seconds.
    void Send(const Networking::ClientToServerMessage& message, bool isTimed = false);

    // Awaited answers.

    template <typename... Answers>
    void Expect(
        const Networking::ClientToServerMessage& request, ErrorCallback onError = nullptr, bool isAwaited = true)
    {
        const auto isAnswer = [](const Networking::ServerToClientMessage& message) {
            return ((typeid(message) == typeid(Answers)) || ...);
        };
        _requests.push_back(
            {std::string(request.Frame()), isAnswer, std::move(onError), isAwaited, QorCore::RealTimer::Start()});
    }
    /// Removes the request from the list. None for the end of the list.
    std::optional<Request> TakeAnswered(std::vector<Request>::iterator request);
    void EndOverdueWait();

    Engine::Handle<CrashDetection> _crashDetection;
    Engine::Handle<ConfigurationManager> _configurationManager;
    Engine::Handle<OnboardingTracker> _onboardingTracker;

    DeviceAccount _account;

    bool _isAppInitCompleted = false;
    /// Seconds from the start of the program.
    int _appInitTime = 0;
    /// The server's time; 0 before it.
    int64_t _firstLoginTime = 0;
    /// Whether the answer to the registration was reported before it could be handled.
    bool _attributedRegistration = false;

    ReconnectLogic _reconnectLogic;
    std::shared_ptr<const Networking::VerifyingTlsAuthentication> _tlsAuthentication;
    /// Empty when no connection is wanted.
    std::string _mainServiceTarget;
    std::unique_ptr<Connection> _mainServiceConnection;
    Networking::MessageHandler<Networking::ServerToClientMessage> _mainServiceMessageHandler;
    /// The oldest first.
    std::vector<Request> _requests;
    /// By class of request: how many connections in a row brought no answer.
    std::unordered_map<std::string, int> _connectionsInVain;
    /// For the log.
    std::string _lastMainMessageFrame;
    int _redirectCount = 0;
    bool _mainLoggedIn = false;
    bool _isNewSession = false;
    /// The state in which the last connection was lost.
    Networking::TcpServerConnectionState _lostConnectionState {};

    Support::BsonObjectId _playerId;
    Networking::ConnectionBasedConfig _connectionBasedConfig;
    QorCore::RealTimer _loginRequestTimer;
    QorCore::RealTimer _pause;
};

} // namespace Client
