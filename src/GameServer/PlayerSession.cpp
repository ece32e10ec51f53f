/*
 * Serves one client's connection with two threads. The first, started by the constructor, sets up
 * TLS, agrees on the protocol and then handles each message inside World::Do; the second writes
 * the frames that Post has queued, so that a slow client doesn't block whoever posts. A session
 * starts as a stranger that can only ping, register or log in, until Welcome exchanges the
 * handlers and enters it into the world. HangUp ends both threads, after which Run takes the
 * session out of the world.
 */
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
    // Before the login only these are answered, and each connection may try to log in once.
    _handler.SetHandler<PingRequest>([this](const PingRequest&) { Send(New<PingResponse>()); })
        .SetResponseHandler<RegistrationRequest>(
            [this](const RegistrationRequest& request) { OnRegistration(request); })
        .SetResponseHandler<LoginRequest>([this](const LoginRequest& request) { OnLogin(request); });
    // Starts last, since Run uses the members and handlers at once. The certificate is captured by
    // reference and must outlive the thread's use of it.
    _thread = std::thread([this, &certificate] { Run(certificate); });
}

PlayerSession::~PlayerSession()
{
    // Comes before the join, which would otherwise wait for as long as the client stays connected.
    // The destructor must not run on the session's own thread, as a thread can't join itself.
    HangUp();
    _thread.join();
}

void PlayerSession::HangUp()
{
    // Deliver tests _isOver under the same lock, so it can't miss the change between its test and
    // its wait. Callers must not hold the lock already.
    std::scoped_lock lock(_lock);
    _isOver = true;
    _socket.Close();
    _changed.notify_all();
}

// ---- The two threads -----------------------------------------------------------------------------------------------

void PlayerSession::Run(const ServerCertificate& certificate)
{
    // Declared outside the try block so that it can be joined after a failure, too. Destroying a
    // thread that is still joinable would terminate the program.
    std::thread sending;
    try {
        _stream = std::make_unique<TlsStream>(_socket, certificate.Context(), TlsStream::Role::Server);
        if (AgreeOnProtocol()) {
            // The stream exists before this thread starts, so Deliver can use it without waiting
            // for it.
            sending = std::thread([this] { Deliver(); });
            AnswerMessages();
        }
    } catch (const IOException&) {
        // The client has closed the connection.
    } catch (...) {
        QorLog::Exception("Ended a player's connection", std::current_exception());
    }
    // Wakes Deliver if it is waiting for a frame; without it the join below might not return.
    HangUp();
    if (sending.joinable())
        sending.join();
    try {
        _game.World.Do([this] { _game.World.Leave(*this); });
    } catch (...) {
        QorLog::Exception("A player's leaving was not announced", std::current_exception());
        // The fallback when Leave throws, so that the failure doesn't escape from the thread,
        // which would terminate the program.
        _game.World.Forget(*this);
    }
    // Must stay the last step: after it this thread no longer touches the session.
    _hasEnded = true;
}

bool PlayerSession::AgreeOnProtocol()
{
    const auto answer = [this](std::string_view line) {
        _stream->Write({reinterpret_cast<const uint8_t*>(line.data()), line.size()});
    };
    // Versions must match exactly; there is no range of accepted ones. A client with another
    // version doesn't reach the switch, so it can't use it up.
    const bool isCurrent = ProtocolNegotiator::ReadLine(*_stream) == ServerApiVersion::ApiVersion;
    if (isCurrent && !TestSwitches::Take(_game.Switches.Deprecated)) {
        answer("ok\n");
        return true;
    }
    answer("deprecated\n");
    // The client closes the connection. If the server did, the answer could be lost.
    uint8_t ignored[1024];
    while (_stream->Read(ignored) > 0) { }
    return false;
}

void PlayerSession::AnswerMessages()
{
    EvaToObject<ClientToServerMessage> decoder(std::make_unique<Eva1DataStreamReader>());
    std::vector<uint8_t> payload;
    // Has no exit of its own. It ends when reading, decoding or answering throws, which Run
    // catches.
    while (true) {
        EvaFrame::Read(*_stream, EvaFrame::MaxPayloadSize, "ClientToServerMessage", payload);
        Answer(*decoder.Decode(payload));
    }
}

void PlayerSession::Answer(const ClientToServerMessage& message)
try {
    // A Refusal thrown by a handler leaves World::Do and becomes an error response to this
    // message. Other exceptions pass on to Run and end the connection.
    _game.World.Do([&] {
        // After a ban or a dismissal only pings still reach their handler; other messages are
        // logged and dropped.
        const bool isHeard
            = _state == State::Stranger || _state == State::Playing || dynamic_cast<const PingRequest*>(&message);
        // Messages from strangers don't renew the time, so pings can't put off the deadline for
        // logging in.
        if (!IsStranger())
            _lastHeard = _game.World.Clock.Now();
        if (IsLostForTests(message))
            return;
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
    // Held except while waiting and while writing to the stream.
    std::unique_lock lock(_lock);
    while (true) {
        _changed.wait(lock, [this] { return _isOver || !_outgoing.empty(); });
        if (_isOver)
            return;
        // Moved out of the queue, since Post may change the queue while the frame is being
        // written.
        const Frame frame = std::move(_outgoing.front());
        _outgoing.pop_front();
        // Returns true only if the session is over; false means that the frame is due. Frames keep
        // their order, so one that is due sooner still waits for those before it.
        if (_changed.wait_until(lock, frame.Due, [this] { return _isOver; }))
            return;
        // Writing can block for as long as the client doesn't read. Holding the lock meanwhile
        // would block Post and HangUp.
        lock.unlock();
        try {
            _stream->Write(frame.Bytes);
        } catch (const IOException&) {
            return HangUp();
        }
        lock.lock();
        // Subtracted only after writing, so the frame in transit still counts towards the limit in
        // Post.
        _outgoingBytes -= frame.Bytes.size();
    }
}

void PlayerSession::Post(const ServerToClientMessage& message)
try {
    // Limits the memory that a client can take up which never reads.
    static constexpr size_t MaxOutgoingBytes = 16 << 20;
    if (IsAnswerLostForTests())
        return;
    // Guards the write buffer and the encoder as well as the queue, and must be held until the
    // frame's bytes are copied into the queue, because the next message reuses the buffer.
    std::unique_lock lock(_lock);
    const auto frame = EvaFrame::Write<ServerToClientMessage>(_writeBuffer, _encoder, message);
    _outgoingBytes += frame.size();
    // The limit is 16 * 1048576 = 16777216 bytes. The message that exceeds it is not queued, and
    // the connection ends.
    if (_outgoingBytes > MaxOutgoingBytes) {
        // HangUp takes the same lock, so keeping it here would block this thread on itself.
        lock.unlock();
        return HangUp();
    }
    // With Slow at 500, Deliver writes the frame half a second from now at the earliest. The
    // steady clock keeps this independent of changes to the game's clock.
    const auto due = std::chrono::steady_clock::now() + std::chrono::milliseconds(_game.Switches.Slow);
    _outgoing.push_back({due, {frame.begin(), frame.end()}});
    _changed.notify_all();
} catch (const Exception&) {
    // The messages for other players must still be sent.
    QorLog::Exception("This message can't be encoded: " + std::string(message.Frame()), std::current_exception());
    // The locals of a function's try block are destroyed before its handler runs, so the lock is
    // free again here.
    HangUp();
}

// ---- Login ----------------------------------------------------------------------------------------------------------

void PlayerSession::OnRegistration(const RegistrationRequest& request)
{
    // Must be set before the next call, which sends only the parts that differ from these.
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
    // A ban is sent without Welcome, so the banned player doesn't enter the world and gets none of
    // the handlers for players.
    if (const auto ban = answer.As<PlayerBannedResponse>())
        return Ban(ban);
    const auto login = answer.As<LoginResponse>();
    // Any other answer leaves the session a stranger, whose deadline keeps running.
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
    // Removes the handlers for registration and login, so that a session can't change its player
    // later.
    _handler.ClearResponseHandlers();
    TakeRequests();
    TakeAllianceRequests();
    TakeReports();
    _deviceId = std::move(deviceId);
    _playerId = playerId;
    _state = State::Playing;
    // Sent before World::Enter, so that the client has its answer before anything that entering
    // sets off.
    Send(std::move(answer));
    _game.World.Enter(*this);
    // World::Enter has dismissed this session if the player has a later connection.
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
            // The clock belongs to the whole world, so moving it affects all players and not just
            // this one.
            if (!_game.Switches.Makers)
                return QorLog::Warn("Refused to move the clock for a client, which needs the option \"makers\"");
            _game.World.Clock.MoveOnTo(request.TimeSeconds, request.Persistent);
            // The client wasn't silent for the time that was skipped.
            _lastHeard = _game.World.Clock.Now();
        });
    OnRequest<CheckPlayerNameRequest>([this](const auto& request) {
        const auto answer = New<CheckPlayerNameResponse>();
        answer->Name = request.Name;
        // The switch is asked first; when it applies, the name itself isn't checked.
        const std::string fault
            = TestSwitches::Take(_game.Switches.Refusing) ? "refused" : _game.Accounts.FaultOf(request.Name);
        // Without a fault the error stays unset instead of becoming an empty text.
        if (!fault.empty())
            answer->Error = fault;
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
    // The handlers outlive this method. Their captures refer to the Alliances object in the game,
    // not to this local name, and so remain valid after the return.
    Alliances& alliances = _game.Alliances;
    OnRequest<GetRecommendedAlliancesRequest>(
        [&](const auto& request) { return alliances.Recommend(_playerId, request.Language); });
    OnRequest<SearchAlliancesRequest>([&](const auto& request) { return alliances.Search(request.SearchString); });
    OnRequest<GetAllianceMembersRequest>([&](const auto& request) { return alliances.GetMembers(request.AllianceId); });
    OnRequest<CreateAllianceRequest>([&](const auto& request) { return alliances.Create(_playerId, request); });
    OnRequest<JoinAllianceRequest>([&](const auto& request) { return alliances.Join(_playerId, request.AllianceId); });
    OnRequest<UpdateAllianceRequest>([&](const auto& request) { return alliances.Edit(_playerId, request); });
    OnRequest<PromoteAllianceMemberRequest>([&](const auto& request) {
        // If this throws a Refusal, the acknowledgement is skipped and Answer sends the error
        // instead.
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
    // These two handlers return nothing, so the client gets no acknowledgement from them directly.
    _handler.SetHandler<LeaveAllianceRequest>([&](const auto&) { alliances.Leave(_playerId); })
        .SetHandler<SendAllianceChatMessageNotification>(
            [&](const auto& message) { alliances.Say(_playerId, message.Text); });

    // Alliances are either open or closed here; none accepts requests to join.
    const auto refuse = [](const auto&) -> Ref<ServerToClientMessage> { throw Refusal("invite_only"); };
    // The shared handler names its return type because a lambda that only throws would be deduced
    // to return void.
    OnRequest<RequestJoinAllianceRequest>(refuse);
    OnRequest<AcceptJoinAllianceRequest>(refuse);
    OnRequest<RejectJoinAllianceRequest>(refuse);
}

/// Reports of the client about itself and its player.
void PlayerSession::TakeReports()
{
    OnRequest<ClientEventsRequest>([this](const auto& request) {
        // Written before the response is made, so a failure to write isn't acknowledged.
        _game.Events.Write(_playerId, request.Events);
        return New<ClientEventsResponse>();
    });
    // Passes nothing on; the client merely gets its own key back.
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
    // Measured in seconds of the world's clock. If a session was last heard at 1000, a stranger is
    // cut off from 1010 on, while a player is still kept at 1900 and dismissed from 1901 on.
    const int64_t silence = _game.World.Clock.Now() - _lastHeard;
    if (IsStranger() && silence >= StrangersSeconds)
        HangUp();
    else if (!IsStranger() && silence > IdleSeconds)
        Dismiss("server.idle");
}

void PlayerSession::Leave(State state)
{
    // Starts the silence anew, so that KeepDeadlines counts from the leaving and not from the last
    // message.
    _lastHeard = _game.World.Clock.Now();
    // Set before the world is told. Welcome also relies on the state to notice that it was
    // dismissed while entering.
    _state = state;
    _game.World.Leave(*this);
}

void PlayerSession::Ban(const Ref<PlayerBannedResponse>& ban)
{
    Leave(State::Banned);
    Send(ban);
}

// Keeps the connection open. Hanging up here would make Deliver stop before it has written what is
// still queued, and the client might not learn the reason.
void PlayerSession::Dismiss(const std::string& errorCode)
{
    Leave(State::Dismissed);
    Send(New<ErrorResponse>(errorCode));
}

// ---- Faults for tests -----------------------------------------------------------------------------------------------

bool PlayerSession::IsLostForTests(const ClientToServerMessage& request) const
{
    // Throwing makes Answer send an error to the client, whereas an ignored message gets no reply
    // at all.
    if (request.Frame() == _game.Switches.Rejected)
        throw Refusal("rejected");
    return request.Frame() == _game.Switches.Ignored;
}

bool PlayerSession::IsAnswerLostForTests()
{
    // Drops the message but keeps the connection, while the second switch drops both. If both are
    // set, this one goes first.
    if (TestSwitches::Take(_game.Switches.Deaf))
        return true;
    if (!TestSwitches::Take(_game.Switches.Disconnecting))
        return false;
    // Takes the lock, so Post must call this method before it locks.
    HangUp();
    return true;
}

// ---- Outgoing data --------------------------------------------------------------------------------------------------

void PlayerSession::SendConfigurationNews()
{
    const ClientConfigAndId& current = _game.World.Configuration();
    const ClientConfigAndId::Parts news = current.Diff(_knownParts);
    int remaining = news.Count();
    for (const auto& [id, part] : news) {
        const auto notification = New<ConfigChangedNotification>();
        notification->Config = part;
        // Counts down to 0 at the last part: three parts are sent with 2, 1 and 0.
        notification->RemainingNotifications = --remaining;
        Send(notification);
    }
    // Remembers what the client has now, so that the next call sends only later changes.
    _knownParts = current.GetIdsOnly();
}

void PlayerSession::SendProgress(const Ref<ServerToClientMessage>& answer)
{
    // Must come before PushAgain, or the client would discard the operations pushed again when the
    // whole progress arrives.
    _game.World.Answer(*this, answer);
    // A client that gets the whole progress discards the pending operations that it has not applied.
    if (!answer.As<UpdateProgressOkResponse>())
        _game.World.PushAgain(_playerId);
}

} // namespace GameServer
