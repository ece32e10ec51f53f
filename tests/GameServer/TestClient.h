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

/// Texts to be pushed to players.
List<Ref<PendingOperation>> MakeMails(int count);

/// The server part of a client, without the game: it applies operations at once and sends them until they are
/// acknowledged. Each call waits for its answer, or for the end of the connection.
class TestClient {
public:
    TestClient(Ref<ClientConfigAndId> configuration, const std::string& pin);

    // Without an answer these give none, and the connection's error tells why.

    /// Connects and registers, or logs in once there is an account.
    Ref<ServerToClientMessage> Connect(int port);
    /// Leaves changes that the server pushes for later.
    Ref<ServerToClientMessage> Ask(const ClientToServerMessage& request);
    /// Sends something that has no answer.
    void Tell(const ClientToServerMessage& message) { _connection->Send(message, false); }
    /// The next message that is no news of the player's alliance.
    Ref<ServerToClientMessage> Wait();
    /// The next news of it.
    Ref<ServerToClientMessage> WaitForNews();

    /// What the player does.
    void Apply(const Ref<Operation>& operation);
    /// The same for an operation that needs something of the server.
    template <std::derived_from<Operation> T> void ApplyWithInput(const Ref<T>& operation)
    {
        const Ref<OperationResponse> input = RequestInput(operation);
        using Input = std::remove_reference_t<decltype(*operation->ServerInput)>;
        operation->ServerInput = input.As<Input>();
        Apply(operation);
    }

    /// Fights the battle that the player has started. What it gives is still to be applied.
    Ref<FinishBattleOperation> PlayBattle() const;

    /// Asks for what the operation needs, without applying it.
    Ref<OperationResponse> RequestInput(const Ref<Operation>& operation);
    /// That of the next operation.
    int NextVersion() const { return BaseVersion + Operations.Count() + 1; }

    /// Sends what is not acknowledged. After a conflict the server's copy takes the place of the client's.
    Ref<ServerToClientMessage> Sync();

    /// Takes the server's copy.
    void TakeProgress();

    /// Goes on by another configuration.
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
    /// What has come and was not asked for yet.
    std::deque<Ref<ServerToClientMessage>> _unread;
    int _baseHash = 0;
};

} // namespace GameServer
