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

/// The client's way to the game server. It keeps one connection and the account that it logs in with, and gives each
/// message to whoever handles its class.
class ServerConnector final : public QorCore::QorSingletonBehavior {
    DESCRIBED_CLASS(ServerConnector, QorCore::QorSingletonBehavior);

public:
    /// Gets an error code: "offline" when the link was lost before the answer came, "network" when new links have not
    /// brought it either, or what the server says.
    using ErrorCallback = std::function<void(const std::string& code)>;

    ServerConnector();
    ~ServerConnector() override;

    void PostAwake() override;
    void Initialize() override;

    /// Wants a connection, which the next frame opens.
    void ReconnectIfNeeded(bool isNewSession);
    /// From now on messages are handled; until then they are only looked at.
    void OnAppIniCompleted();
    /// Drops the connection with all that it still has to say, and nothing reconnects until somebody asks for it.
    void CloseMainConnection();
    void Shutdown() { CloseMainConnection(); }
    /// Whoever can do without the server for now calls this as long as he can. Only then the time begins after which
    /// the game gives up a lost link.
    void GrantTimeToReconnect() { _reconnectLogic.GrantTime(); }

    /// Whether the player is logged in.
    bool MainServiceConnected() const;
    /// Whether the server has yet to answer, be it to the connection itself.
    bool IsWaitingForServer() const;

    /// Expects no answer. A message that may not be dropped restarts the game when there is no connection.
    void SendMainServiceMessage(const Networking::ClientToServerMessage& message, bool canDropIfOffline);
    /// Expects an answer of one of these classes, and connects anew when it is overdue. Each handler stays until
    /// another one takes over its class. Without an error callback the game restarts when there is no answer to be had.
    template <typename... Answers>
    void SendMainServiceRequest(const Networking::ClientToServerMessage& request,
        std::function<void(const Answers&)>... handlers, ErrorCallback onError = nullptr)
    {
        if (!VerifyMainServiceConnected(request, onError))
            return;
        (HandleMainServiceMessage<Answers>(std::move(handlers)), ...);
        Expect<Answers...>(request, std::move(onError));
        Send(request);
    }
    /// Handles each message of the class, in place of the former handler.
    template <typename T> void HandleMainServiceMessage(std::function<void(const T&)> handler)
    {
        _mainServiceMessageHandler.SetHandler(std::move(handler));
    }

    /// Asks the server whether a player may be called so; a name of a wrong length is refused at once.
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
    /// Somebody else plays on this device than before. Comes before the service can be used.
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

    /// One that the server owes an answer.
    struct Request {
        std::string Frame;
        bool (*IsAnswer)(const Networking::ServerToClientMessage& message);
        /// May be absent.
        ErrorCallback OnError;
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
    void SendTimed(const Networking::ClientToServerMessage& request);
    void OnRegistrationResponse(const Networking::RegistrationResponse& response);
    void OnLoginResponse(const Networking::LoginResponse& response);
    void AttributeRegistration(const Networking::RegistrationResponse& response);
    void SetPlayerId(const Support::BsonObjectId& id);
    void SetConnectionBasedConfig(const Networking::ConnectionBasedConfig& config);

    void OnErrorResponse(const Networking::ErrorResponse& response);
    void OnPlayerBanned(const Networking::PlayerBannedResponse& response);

    // What others send.

    bool VerifyMainServiceConnected(
        const Networking::ClientToServerMessage& message, const ErrorCallback& onError) const;
    void Send(const Networking::ClientToServerMessage& message);

    // What the server owes.

    template <typename... Answers>
    void Expect(const Networking::ClientToServerMessage& request, ErrorCallback onError = nullptr)
    {
        const auto isAnswer = [](const Networking::ServerToClientMessage& message) {
            return ((typeid(message) == typeid(Answers)) || ...);
        };
        _requests.push_back({std::string(request.Frame()), isAnswer, std::move(onError), QorCore::RealTimer::Start()});
    }
    /// Takes the oldest of such requests off the list, for it is answered.
    std::optional<Request> TakeAnswered(const std::function<bool(const Request&)>& isMeant);
    void EndOverdueWait();
    /// The server was not to blame until now.
    void RenewPatience();

    Engine::Handle<CrashDetection> _crashDetection;
    Engine::Handle<ConfigurationManager> _configurationManager;
    Engine::Handle<OnboardingTracker> _onboardingTracker;

    DeviceAccount _account;

    bool _isAppInitCompleted = false;
    /// Seconds from the start of the program.
    int _appInitTime = 0;
    /// The server's time; 0 before it.
    int64_t _firstLoginTime = 0;
    bool _attributedRegistration = false;

    ReconnectLogic _reconnectLogic;
    std::shared_ptr<const Networking::VerifyingTlsAuthentication> _tlsAuthentication;
    /// Empty when no connection is wanted.
    std::string _mainServiceTarget;
    std::unique_ptr<Connection> _mainServiceConnection;
    Networking::MessageHandler<Networking::ServerToClientMessage> _mainServiceMessageHandler;
    /// The oldest first.
    std::vector<Request> _requests;
    /// How many in a row have not brought an answer to requests of that class.
    std::unordered_map<std::string, int> _connectionsInVain;
    /// For the log.
    std::string _lastMainMessageFrame;
    int _redirectCount = 0;
    bool _mainLoggedIn = false;
    bool _isNewSession = false;
    /// How far the last one got that was lost.
    Networking::TcpServerConnectionState _lostConnectionState {};

    Support::BsonObjectId _playerId;
    Networking::ConnectionBasedConfig _connectionBasedConfig;
    QorCore::RealTimer _loginRequestTimer;
    QorCore::RealTimer _pause;
};

} // namespace Client
