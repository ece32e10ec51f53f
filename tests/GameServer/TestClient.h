#pragma once

#include "GameLogic/Battle/BattleOperations.h"
#include "GameLogic/Operations/PendingOperation.h"
#include "Networking/Config/ClientConfigAndId.h"
#include "Networking/Messages/ProgressMessages.h"
#include "Networking/Messages/SessionMessages.h"
#include "Networking/TcpServerConnection.h"

#include <deque>

namespace GameServer {

using namespace Support;
using namespace GameLogic;
using namespace Networking;

/// The rules' test configuration with ids of its own: 3 for the texts, 4 for the rest.
Ref<ClientConfigAndId> MakeConfiguration();

/// Mails to be pushed to players.
List<Ref<PendingOperation>> MakeMails(int count);

/// The network part of a client, without the game: it applies operations at once and sends them until they are
/// acknowledged. Each call waits for its answer or the end of the connection.
class TestClient {
public:
    TestClient(Ref<ClientConfigAndId> configuration, const std::string& pin);

    // These return none when no answer comes; Error tells why.

    /// Connects and registers, or logs in once there is an account.
    Ref<ServerToClientMessage> Connect(int port);
    /// Sends a request and returns its answer. Pushed operations are kept for Wait.
    Ref<ServerToClientMessage> Ask(const ClientToServerMessage& request);
    /// Sends a message that expects no answer.
    void Tell(const ClientToServerMessage& message) { _connection->Send(message, false); }
    /// The next message that isn't about the player's alliance.
    Ref<ServerToClientMessage> Wait();
    /// The next message about the player's alliance.
    Ref<ServerToClientMessage> WaitForNews();

    /// Applies an operation of the player.
    void Apply(const Ref<Operation>& operation);
    /// Applies an operation that needs the server's input.
    template <std::derived_from<Operation> T> void ApplyWithInput(const Ref<T>& operation)
    {
        const Ref<OperationResponse> input = RequestInput(operation);
        using Input = std::remove_reference_t<decltype(*operation->ServerInput)>;
        operation->ServerInput = input.As<Input>();
        Apply(operation);
    }

    /// Plays the battle that the player has started. The returned operation is still to be applied.
    Ref<FinishBattleOperation> PlayBattle() const;

    /// Requests the operation's input without applying it.
    Ref<OperationResponse> RequestInput(const Ref<Operation>& operation);
    /// The version after the next operation.
    int NextVersion() const { return BaseVersion + Operations.Count() + 1; }

    /// Sends the operations that are not acknowledged. After a conflict the server's copy replaces the client's.
    Ref<ServerToClientMessage> Sync();

    /// Replaces the progress with the server's copy.
    void TakeProgress();

    /// Switches to another configuration.
    void Configure(const Ref<ClientConfigAndId>& configuration);

    std::string Error() const { return FailureText(_connection->Error()); }

    BsonObjectId PlayerId;
    std::string DeviceId;
    Networking::AuthenticationToken AuthToken;
    /// When the first login of this run was answered, by the server's clock; 0 before.
    int64_t AppLaunchTime = 0;
    Ref<GameProgress> Progress;
    int BaseVersion = 0;
    List<Ref<Operation>> Operations;

private:
    using Connection = TcpServerConnection<ServerToClientMessage, ClientToServerMessage>;

    Ref<ServerToClientMessage> WaitFor(bool (*isWanted)(const ServerToClientMessage&));
    UpdateProgressRequest MakeUpdate() const;
    void Take(const Ref<GameProgress>& progress, int version);

    Ref<ClientConfigAndId> _configuration;
    std::shared_ptr<const VerifyingTlsAuthentication> _authentication;
    std::unique_ptr<Connection> _connection;
    /// Received messages that were not returned yet.
    std::deque<Ref<ServerToClientMessage>> _unread;
    int _baseHash = 0;
};

} // namespace GameServer
