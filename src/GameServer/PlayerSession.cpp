#include "GameServer/PlayerSession.h"

#include "Networking/Eva/Eva1DataStreamReader.h"
#include "Networking/Eva/EvaToObject.h"
#include "Networking/EvaFrame.h"
#include "Networking/Messages/AccountMessages.h"
#include "Networking/Messages/LeaderboardMessages.h"
#include "Networking/Messages/TrackingMessages.h"
#include "Networking/NetworkExceptions.h"
#include "Networking/ProtocolNegotiator.h"
#include "Networking/ServerApiVersion.h"
#include "Support/QorLog.h"

namespace GameServer {

PlayerSession::PlayerSession(int socket, int number, const ServerCertificate& certificate, Game& game)
    : _game(game),
      _number(number),
      _lastHeard(game.World.Clock.Now()),
      _writeBuffer(EvaFrame::HeaderSize + EvaFrame::MaxPayloadSize),
      _socket(socket)
{
    // A stranger has one try, and nothing else is answered yet.
    _handler.SetHandler<PingRequest>([this](const PingRequest&) { Send(New<PingResponse>()); })
        .SetResponseHandler<RegistrationRequest>(
            [this](const RegistrationRequest& request) { OnRegistration(request); })
        .SetResponseHandler<LoginRequest>([this](const LoginRequest& request) { OnLogin(request); });
    _thread = std::thread([this, &certificate] { Run(certificate); });
}

PlayerSession::~PlayerSession()
{
    HangUp();
    _thread.join();
}

void PlayerSession::HangUp()
{
    std::scoped_lock lock(_lock);
    _isOver = true;
    _socket.Close();
    _changed.notify_all();
}

// ---- The two threads -----------------------------------------------------------------------------------------------

void PlayerSession::Run(const ServerCertificate& certificate)
{
    std::thread sending;
    try {
        _stream = std::make_unique<TlsStream>(_socket, certificate.Context(), TlsStream::Role::Server);
        if (AgreeOnProtocol()) {
            sending = std::thread([this] { Deliver(); });
            AnswerMessages();
        }
    } catch (const IOException&) {
        // The player has left.
    } catch (...) {
        QorLog::Exception("Ended a player's connection", std::current_exception());
    }
    HangUp();
    if (sending.joinable())
        sending.join();
    try {
        _game.World.Do([this] { _game.World.Leave(*this); });
    } catch (...) {
        QorLog::Exception("Nobody heard that a player has left", std::current_exception());
    }
    _hasEnded = true;
}

bool PlayerSession::AgreeOnProtocol()
{
    const auto answer = [this](std::string_view line) {
        _stream->Write({reinterpret_cast<const uint8_t*>(line.data()), line.size()});
    };
    const bool isCurrent = ProtocolNegotiator::ReadLine(*_stream) == ServerApiVersion::ApiVersion;
    if (isCurrent && !TestSwitches::Take(_game.Switches.Deprecated)) {
        answer("ok\n");
        return true;
    }
    answer("deprecated\n");
    // The client hangs up. Doing that first could cost it the answer.
    uint8_t ignored[1024];
    while (_stream->Read(ignored) > 0) { }
    return false;
}

void PlayerSession::AnswerMessages()
{
    EvaToObject<ClientToServerMessage> decoder(std::make_unique<Eva1DataStreamReader>());
    std::vector<uint8_t> payload;
    while (true) {
        EvaFrame::Read(*_stream, EvaFrame::MaxPayloadSize, "ClientToServerMessage", payload);
        Answer(*decoder.Decode(payload));
    }
}

void PlayerSession::Answer(const ClientToServerMessage& message)
try {
    _game.World.Do([&] {
        const bool isHeard
            = _state == State::Stranger || _state == State::Playing || dynamic_cast<const PingRequest*>(&message);
        if (!IsStranger())
            _lastHeard = _game.World.Clock.Now();
        if (message.Frame() == _game.Switches.Ignored)
            return;
        if (message.Frame() == _game.Switches.Rejected)
            throw Refusal("rejected");
        if (isHeard && _handler.HasHandlerFor(message))
            _handler.Handle(message);
        else
            QorLog::Info("No answer to " + message.ToString());
    });
} catch (const Refusal& refusal) {
    Post(ErrorResponse(refusal.Message(), message));
}

void PlayerSession::Deliver()
{
    std::unique_lock lock(_lock);
    while (true) {
        _changed.wait(lock, [this] { return _isOver || !_outgoing.empty(); });
        if (_isOver)
            return;
        const Frame frame = std::move(_outgoing.front());
        _outgoing.pop_front();
        if (_changed.wait_until(lock, frame.Due, [this] { return _isOver; }))
            return;
        lock.unlock();
        try {
            _stream->Write(frame.Bytes);
        } catch (const IOException&) {
            return HangUp();
        }
        lock.lock();
        _outgoingBytes -= frame.Bytes.size();
    }
}

void PlayerSession::Post(const ServerToClientMessage& message)
try {
    // A client that never reads would fill the server's memory.
    static constexpr size_t MaxOutgoingBytes = 16 << 20;
    std::unique_lock lock(_lock);
    if (TestSwitches::Take(_game.Switches.Deaf))
        return;
    const auto frame = EvaFrame::Write<ServerToClientMessage>(_writeBuffer, _encoder, message);
    _outgoingBytes += frame.size();
    if (TestSwitches::Take(_game.Switches.Disconnecting) || _outgoingBytes > MaxOutgoingBytes) {
        lock.unlock();
        return HangUp();
    }
    const auto due = std::chrono::steady_clock::now() + std::chrono::milliseconds(_game.Switches.Slow);
    _outgoing.push_back({due, {frame.begin(), frame.end()}});
    _changed.notify_all();
} catch (const Exception&) {
    // The others get theirs all the same.
    QorLog::Exception("There is no form in which to send " + std::string(message.Frame()), std::current_exception());
    HangUp();
}

// ---- Who is there --------------------------------------------------------------------------------------------------

void PlayerSession::OnRegistration(const RegistrationRequest& request)
{
    _knownParts = request.ConfigIds;
    SendConfigurationNews();
    const Ref<RegistrationResponse> answer = _game.Accounts.Register();
    _game.Events.Write(answer->PlayerId, request.PreRegistrationEvents);
    Welcome(answer->DeviceId.ToString(), answer->PlayerId, answer);
    _game.Invented.OnNewPlayer(answer->PlayerId);
}

void PlayerSession::OnLogin(const LoginRequest& request)
{
    const Ref<ServerToClientMessage> answer = _game.Accounts.Login(request);
    if (const auto ban = answer.As<PlayerBannedResponse>())
        return Ban(ban);
    const auto login = answer.As<LoginResponse>();
    if (!login)
        return Send(answer);
    _game.Events.Write(login->PlayerId, request.PreLoginEvents);
    _knownParts = request.ConfigIds;
    SendConfigurationNews();
    Welcome(request.DeviceId, login->PlayerId, login);
    _game.Invented.OnReturn(login->PlayerId);
    if (const auto news = _game.Accounts.AnnouncementAfter(request.PinnedAnnouncementTimestamp))
        Send(news);
}

void PlayerSession::Welcome(std::string deviceId, const BsonObjectId& playerId, Ref<ServerToClientMessage> answer)
{
    _handler.ClearResponseHandlers();
    TakeRequests();
    TakeAllianceRequests();
    TakeReports();
    _deviceId = std::move(deviceId);
    _playerId = playerId;
    _state = State::Playing;
    Send(std::move(answer));
    _game.World.Enter(*this);
    // The player may be on a later connection by now.
    if (_state != State::Playing)
        return;
    _game.Alliances.Greet(_playerId);
    _game.World.PushAgain(_playerId);
}

void PlayerSession::TakeRequests()
{
    _handler.SetHandler<GetProgressRequest>([this](const auto&) { SendProgress(_game.Referee.GetProgress(_playerId)); })
        .SetHandler<UpdateProgressRequest>(
            [this](const auto& request) { SendProgress(_game.Referee.Update(_playerId, request)); })
        .SetHandler<ConflictDetailsRequest>([this](const auto& request) { _game.Referee.Compare(_playerId, request); })
        .SetHandler<EditServerTimeRequest>([this](const auto& request) {
            if (_game.Switches.Makers)
                _game.World.Clock.MoveOnTo(request.TimeSeconds, request.Persistent);
            else
                QorLog::Warn("A client wants to move the clock, and may not");
        });
    OnRequest<CheckPlayerNameRequest>([this](const auto& request) {
        const auto answer = New<CheckPlayerNameResponse>();
        answer->Name = request.Name;
        const std::string fault = _game.Accounts.FaultOf(request.Name);
        if (TestSwitches::Take(_game.Switches.Refusing) || !fault.empty())
            answer->Error = fault.empty() ? "refused" : fault;
        return answer;
    });
    OnRequest<SocialLoginRequest>(
        [this](const auto& request) { return _game.Accounts.SignIn(_playerId, _deviceId, request); });
    OnRequest<GetPvpLeaderboardRequest>([this](const auto&) { return _game.Duels.GetLeaderboard(_playerId); });
    OnRequest<GetPvpHistoryRequest>([this](const auto&) {
        const auto answer = New<PvpHistoryResponse>();
        answer->History = _game.Duels.HistoryOf(_playerId);
        return answer;
    });
}

void PlayerSession::TakeAllianceRequests()
{
    Alliances& alliances = _game.Alliances;
    OnRequest<GetRecommendedAlliancesRequest>(
        [&](const auto& request) { return alliances.Recommend(_playerId, request.Language); });
    OnRequest<SearchAlliancesRequest>([&](const auto& request) { return alliances.Search(request.SearchString); });
    OnRequest<GetAllianceMembersRequest>([&](const auto& request) { return alliances.GetMembers(request.AllianceId); });
    OnRequest<CreateAllianceRequest>([&](const auto& request) { return alliances.Create(_playerId, request); });
    OnRequest<JoinAllianceRequest>([&](const auto& request) { return alliances.Join(_playerId, request.AllianceId); });
    OnRequest<UpdateAllianceRequest>([&](const auto& request) { return alliances.Edit(_playerId, request); });
    OnRequest<PromoteAllianceMemberRequest>([&](const auto& request) {
        alliances.Promote(_playerId, request.MemberId, request.CurrentRank);
        return New<AllianceAckResponse>();
    });
    OnRequest<DemoteAllianceMemberRequest>([&](const auto& request) {
        alliances.Demote(_playerId, request.MemberId, request.CurrentRank);
        return New<AllianceAckResponse>();
    });
    OnRequest<GetHordeTopPlayersRequest>([&](const auto& request) {
        const auto answer = New<GetHordeTopPlayersResponse>();
        answer->HordeInstanceId = request.HordeInstanceId;
        answer->TopPlayers = _game.Hordes.AttackersOf(request.HordeInstanceId);
        Shorten(answer->TopPlayers);
        return answer;
    });
    _handler.SetHandler<LeaveAllianceRequest>([&](const auto&) { alliances.Leave(_playerId); })
        .SetHandler<SendAllianceChatMessageNotification>(
            [&](const auto& message) { alliances.Say(_playerId, message.Text); });

    // Every alliance is open or closed; nobody has to be asked.
    const auto refuse = [](const auto&) -> Ref<ServerToClientMessage> { throw Refusal("invite_only"); };
    OnRequest<RequestJoinAllianceRequest>(refuse);
    OnRequest<AcceptJoinAllianceRequest>(refuse);
    OnRequest<RejectJoinAllianceRequest>(refuse);
}

/// What the game tells of itself and its player.
void PlayerSession::TakeReports()
{
    OnRequest<ClientEventsRequest>([this](const auto& request) {
        _game.Events.Write(_playerId, request.Events);
        return New<ClientEventsResponse>();
    });
    OnRequest<TrackAppsFlyerRequest>([](const auto& request) {
        const auto answer = New<TrackAppsFlyerResponse>();
        answer->PlayerPrefsKey = request.PlayerPrefsKey;
        return answer;
    });
    OnRequest<TrackingIdentifierRequest>([](const auto&) { return New<TrackingIdentifierResponse>(); });
    IgnoreAll<SyncStateRequest, SetPushDataRequest, RemovePushDataRequest, OnboardingStepRequest,
        TrackTutorialStepRequest, TrackDeepLinkRequest, TrackPurchaseFunnelRequest, TrackAppTrackingTransparencyRequest,
        TrackConversionValueRequest, TrackVideoAdsRequest>();
}

void PlayerSession::KeepDeadlines()
{
    static constexpr int64_t StrangersSeconds = 10;
    static constexpr int64_t IdleSeconds = 15 * 60;
    const int64_t silence = _game.World.Clock.Now() - _lastHeard;
    if (IsStranger() && silence >= StrangersSeconds)
        HangUp();
    else if (!IsStranger() && silence > IdleSeconds)
        Dismiss("server.idle");
}

void PlayerSession::Leave(State state)
{
    _lastHeard = _game.World.Clock.Now();
    _state = state;
    _game.World.Leave(*this);
}

void PlayerSession::Ban(const Ref<PlayerBannedResponse>& ban)
{
    Leave(State::Banned);
    Send(ban);
}

void PlayerSession::Dismiss(const std::string& errorCode)
{
    Leave(State::Dismissed);
    Send(New<ErrorResponse>(errorCode));
}

// ---- What is sent --------------------------------------------------------------------------------------------------

void PlayerSession::SendConfigurationNews()
{
    const ClientConfigAndId& current = _game.World.Configuration();
    const ClientConfigAndId::Parts news = current.Diff(_knownParts);
    int remaining = news.Count();
    for (const auto& [id, part] : news) {
        const auto notification = New<ConfigChangedNotification>();
        notification->Config = part;
        notification->RemainingNotifications = --remaining;
        Send(notification);
    }
    _knownParts = current.GetIdsOnly();
}

void PlayerSession::SendProgress(const Ref<ServerToClientMessage>& answer)
{
    _game.World.Answer(*this, answer);
    // With the whole progress the client begins anew, and forgets what it has not applied.
    if (!answer.As<UpdateProgressOkResponse>())
        _game.World.PushAgain(_playerId);
}

} // namespace GameServer
