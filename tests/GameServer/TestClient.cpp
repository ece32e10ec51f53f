/*
 * Plays the part of a game client in the tests: it runs operations on its own copy of the progress
 * and lets the server repeat them. Connect comes first, as it opens the connection and, for a new
 * player, fills Progress. Apply queues operations with the hash of their outcome, and Sync sends
 * the queue together with the last agreed version and hash. Progress that comes from the server
 * passes through Take, which resets version, hash and queue together.
 */
#include "TestClient.h"

#include "GameLogic/Battle/BattleResult.h"
#include "GameLogic/Battle/BattlingState.h"
#include "GameLogic/Battle/Simulation/Battles.h"
#include "GameLogic/Battle/Simulation/DataRecorders.h"
#include "GameLogic/Battle/Simulation/Views.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Inbox/InboxOperations.h"
#include "GameLogic/Inbox/Mail.h"
#include "GameLogic/Operations/RootOperations.h"
#include "Networking/Eva/Eva3DataStreamReader.h"
#include "Networking/Eva/EvaToObject.h"
#include "Networking/Eva/ObjectToEva.h"
#include "Networking/Messages/AllianceMessages.h"
#include "Networking/ServerApiVersion.h"
#include "Networking/VerifyingTlsAuthentication.h"
#include "SharedScripts/GameLogic/Battle/Simulation/BattlePlayer.h"
#include "SharedScripts/GameLogic/TestConfiguration.h"
#include "Support/Json/JsonHandler.h"
#include "Support/RulesHost.h"

namespace GameServer {

using namespace std::chrono_literals;

// Connect reports the ids 3 and 4 in place of the contents. Tests that alter the rules therefore
// give them another OtherConfigId.
Ref<ClientConfigAndId> MakeConfiguration()
{
    const auto configuration = New<ClientConfigAndId>();
    configuration->LanguageOverridesConfig = New<LanguageOverridesConfiguration>();
    configuration->LanguageOverridesConfigId = 3;
    configuration->OtherConfig = New<ClientConfig>();
    configuration->OtherConfig->Logic = ReadTestConfiguration();
    configuration->OtherConfigId = 4;
    return configuration;
}

List<Ref<PendingOperation>> MakeMails(int count)
{
    List<Ref<PendingOperation>> mails;
    for (int i = 0; i < count; ++i) {
        const auto mail = New<TextMail>();
        mail->Id = BsonObjectId::GenerateRandom().ToString();
        mail->ServerTime = RulesHost::ServerTimeSeconds();
        mail->Title = "Mail " + std::to_string(i + 1);
        const auto incoming = New<IncomingMailPendingOperation>();
        incoming->NewMail = mail;
        mails.Add(incoming);
    }
    return mails;
}

TestClient::TestClient(Ref<ClientConfigAndId> configuration, const std::string& pin)
    : _configuration(std::move(configuration)), _authentication(std::make_shared<VerifyingTlsAuthentication>(pin))
{
}

Ref<ServerToClientMessage> TestClient::Connect(int port)
{
    _connection = std::make_unique<Connection>(false, "127.0.0.1", port,
        std::make_unique<ObjectToEva1<ClientToServerMessage>>(),
        std::make_unique<EvaToObject<ServerToClientMessage>>(std::make_unique<Eva3DataStreamReader>()),
        EvaFrame::MaxPayloadSize, EvaFrame::MaxPayloadSize, _authentication,
        ProtocolNegotiator(ServerApiVersion::ApiVersion));
    // What the former connection left unread must not pass for an answer on the new one.
    _unread.clear();
    ClientConfigAndId known;
    known.LanguageOverridesConfigId = _configuration->LanguageOverridesConfigId;
    known.OtherConfigId = _configuration->OtherConfigId;

    // A known device logs in and keeps its progress, version and unsent operations, so a later
    // Sync can carry on after a broken link. Only a registration takes progress from the answer,
    // starting at version 0.
    if (!DeviceId.empty()) {
        LoginRequest login;
        login.DeviceId = DeviceId;
        login.AuthToken = AuthToken;
        login.ConfigIds = known;
        login.AppLaunchTime = AppLaunchTime;
        return Ask(login);
    }
    RegistrationRequest registration;
    registration.ConfigIds = known;
    const Ref<ServerToClientMessage> answer = Ask(registration);
    if (const auto registered = answer.As<RegistrationResponse>()) {
        PlayerId = registered->PlayerId;
        DeviceId = registered->DeviceId.ToString();
        AuthToken = registered->AuthToken;
        Take(registered->Progress, 0);
    }
    return answer;
}

static bool IsAllianceNews(const ServerToClientMessage& message)
{
    return dynamic_cast<const UpdateAllianceDataNotification*>(&message)
        || dynamic_cast<const UpdateAllianceEventsNotification*>(&message)
        || dynamic_cast<const RefreshAllianceChatMessagesNotification*>(&message)
        || dynamic_cast<const AllianceChatMessageNotification*>(&message)
        || dynamic_cast<const AlliancePlayerOnlineNotification*>(&message);
}

// Returns the first message that is neither alliance news nor pushed operations, whether or not it
// answers the request. Another message that is already waiting, like a ConfigChangedNotification,
// must therefore be read first. Those passed over stay for Wait or WaitForNews.
Ref<ServerToClientMessage> TestClient::Ask(const ClientToServerMessage& request)
{
    Tell(request);
    return WaitFor([](const auto& message) {
        return !IsAllianceNews(message) && !dynamic_cast<const PendingOperationsNotification*>(&message);
    });
}

Ref<ServerToClientMessage> TestClient::Wait()
{
    return WaitFor([](const auto& message) { return !IsAllianceNews(message); });
}

Ref<ServerToClientMessage> TestClient::WaitForNews()
{
    return WaitFor(IsAllianceNews);
}

// Searches the unread messages before it receives more. With pushed operations, alliance news and
// a ping's answer waiting, Ask removes the third and leaves the others in order. Returns null once
// the connection is closed and nothing fitting is left, and throws after 20 seconds.
Ref<ServerToClientMessage> TestClient::WaitFor(bool (*isWanted)(const ServerToClientMessage&))
{
    const auto deadline = std::chrono::steady_clock::now() + 20s;
    while (std::chrono::steady_clock::now() < deadline) {
        const auto found
            = std::find_if(_unread.begin(), _unread.end(), [&](const auto& message) { return isWanted(*message); });
        if (found != _unread.end()) {
            const Ref<ServerToClientMessage> message = *found;
            _unread.erase(found);
            return message;
        }
        if (const Ref<ServerToClientMessage> message = _connection->UpdateAndReceive())
            _unread.push_back(message);
        else if (_connection->Closed())
            return nullptr;
        else
            std::this_thread::sleep_for(1ms);
    }
    throw std::runtime_error("The server neither answers nor hangs up");
}

void TestClient::Apply(const Ref<Operation>& operation)
{
    Progress->Apply(*operation);
    // Time and hash are set after the operation has run, because they describe the state it leaves
    // behind.
    operation->Time = Progress->Time;
    operation->Hash = int(JsonHandler::Hash(*Progress));
    operation->IsRequest = false;
    Operations.Add(operation);
}

// The actions and the result are read only after the battle has been played to its end. The
// returned operation isn't applied yet; that is up to the caller.
Ref<FinishBattleOperation> TestClient::PlayBattle() const
{
    const Ref<BattleData> battle = Progress->BattlingState->BattleData;
    IBattleSimulationView view;
    const auto simulation = CreateBattleSimulation(view, New<IBattleDataRecorder>(), battle, Progress->GetConfig());
    BattlePlayer(1).Play(*simulation, *battle);
    const auto finish = New<FinishBattleOperation>();
    finish->PlayerActions = battle->PlayerActions;
    finish->BattleResult = simulation->GetResult();
    return finish;
}

// The request goes behind the unsent operations, so the last result is its own: with two unsent
// ones it is the third. The server has to accept the update, since the answer is read as
// UpdateProgressOkResponse.
Ref<OperationResponse> TestClient::RequestInput(const Ref<Operation>& operation)
{
    operation->Time = Progress->Time;
    operation->IsRequest = true;
    UpdateProgressRequest update = MakeUpdate();
    update.Operations.Add(operation);
    return Ask(update).As<UpdateProgressOkResponse>()->Results.Last();
}

Ref<ServerToClientMessage> TestClient::Sync()
{
    const Ref<ServerToClientMessage> answer = Ask(MakeUpdate());
    // Each result raises the version by one: 0 becomes 2 after two operations. With an empty queue
    // the hash stays, and otherwise it must be read before Clear. If neither kind of answer comes,
    // the queue is kept for another try.
    if (const auto ok = answer.As<UpdateProgressOkResponse>()) {
        BaseVersion += ok->Results.Count();
        _baseHash = Operations.IsEmpty() ? _baseHash : Operations.Last()->Hash;
        Operations.Clear();
    } else if (const auto conflict = answer.As<UpdateProgressConflictResponse>()) {
        Take(conflict->Progress, conflict->Version);
    }
    return answer;
}

void TestClient::TakeProgress()
{
    const auto answer = Ask(GetProgressRequest()).As<GetProgressResponse>();
    Take(answer->Progress, answer->Version);
}

void TestClient::Configure(const Ref<ClientConfigAndId>& configuration)
{
    _configuration = configuration;
    // Init comes first so that the hash of the queued operation is already reckoned by the new
    // rules.
    Progress->Init(configuration->OtherConfig->Logic, false);
    Apply(New<ConfigUpdatedOperation>(configuration->ConfigId()));
}

UpdateProgressRequest TestClient::MakeUpdate() const
{
    UpdateProgressRequest update;
    update.BaseVersion = BaseVersion;
    update.BaseHash = _baseHash;
    update.Operations = Operations;
    return update;
}

void TestClient::Take(const Ref<GameProgress>& progress, int version)
{
    Progress = progress;
    BaseVersion = version;
    // The hash is that of the progress as it arrived, before Init gets to work on it.
    _baseHash = int(JsonHandler::Hash(*progress));
    Operations.Clear();
    progress->Init(_configuration->OtherConfig->Logic, false);
}

} // namespace GameServer
