#pragma once

#include "Networking/MessageHandler.h"
#include "Networking/Messages/ClientToServerMessage.h"
#include "Networking/Messages/ServerToClientMessage.h"
#include "Networking/Messages/SessionMessages.h"
#include "QorCore/Components/QorSingletonBehavior.h"
#include "SessionActivityTrackingState.h"
#include "Support/BsonObjectId.h"
#include "Support/Event.h"

namespace Networking {

class CheckPlayerNameResponse;

} // namespace Networking

namespace Client {

/// The client's way to the game server. It keeps one connection and the account that it logs in with, and gives each
/// message to whoever handles its class.
class ServerConnector final : public QorCore::QorSingletonBehavior {
    DESCRIBED_CLASS(ServerConnector, QorCore::QorSingletonBehavior);

public:
    /// Gets an error code, like "offline".
    using ErrorCallback = std::function<void(const std::string& code)>;

    void Initialize() override;

    /// Wants a connection, which the next frame opens.
    void ReconnectIfNeeded(bool isNewSession);
    /// From now on messages are handled; until then they are only looked at.
    void OnAppIniCompleted();
    /// Closes without an error, and nothing reconnects until somebody asks for it.
    void CloseMainConnection();
    void Shutdown() { CloseMainConnection(); }

    /// Whether the player is logged in.
    bool MainServiceConnected() const;

    /// Expects no answer. A message that may not be dropped restarts the game when there is no connection.
    void SendMainServiceMessage(const Networking::ClientToServerMessage& message, bool canDropIfOffline);
    /// The handler stays until another one takes over the answer's class, the error callback until the next request of
    /// the same class.
    template <typename TI>
    void SendMainServiceRequest(const Networking::ClientToServerMessage& request,
        std::function<void(const TI&)> handler, ErrorCallback onError = nullptr)
    {
        if (!VerifyMainServiceConnected(request, onError))
            return;
        HandleMainServiceMessage(std::move(handler));
        SendRequest(request, std::move(onError));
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
    std::string DeviceId() const;
    bool IsRegistered() const;
    const Support::BsonObjectId& PlayerId() const { return _playerId; }
    const Networking::ConnectionBasedConfig& ConnectionBasedConfig() const { return _connectionBasedConfig; }
    /// For a sync-state request.
    int64_t GetNewHash();

    Client::SessionActivityTrackingState SessionActivityTrackingState;

    Support::Event<const Networking::RegistrationResponse&> OnRegistrationComplete;
    /// True when the service can be used, false when the connection is lost.
    Support::Event<bool> OnMainServiceConnectionChanged;
    /// How many seconds the answer took.
    Support::Event<float> OnLoginResponseReceived;
    Support::Event<> OnNewSessionStarted;

private:
    bool VerifyMainServiceConnected(
        const Networking::ClientToServerMessage& message, const ErrorCallback& onError) const;
    void SendRequest(const Networking::ClientToServerMessage& request, ErrorCallback onError);

    Networking::MessageHandler<Networking::ServerToClientMessage> _mainServiceMessageHandler;
    Support::BsonObjectId _playerId;
    Networking::ConnectionBasedConfig _connectionBasedConfig;
};

} // namespace Client
