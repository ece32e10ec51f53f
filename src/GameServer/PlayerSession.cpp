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

PlayerSession::PlayerSession(
    int socket, const ServerCertificate& certificate, Referee& referee, TestSwitches& switches, Callback onPlayer)
    : _referee(referee),
      _switches(switches),
      _onPlayer(std::move(onPlayer)),
      _lastHeard(referee.Now()),
      _writeBuffer(EvaFrame::HeaderSize + EvaFrame::MaxPayloadSize),
      _socket(socket)
{
    // A stranger has one try, and nothing else is answered yet.
    _handler.SetHandler<PingRequest>([this](const PingRequest&) { Send(PingResponse()); })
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
    _hasEnded = true;
}

bool PlayerSession::AgreeOnProtocol()
{
    const auto answer = [this](std::string_view line) {
        _stream->Write({reinterpret_cast<const uint8_t*>(line.data()), line.size()});
    };
    const bool isCurrent = ProtocolNegotiator::ReadLine(*_stream) == ServerApiVersion::ApiVersion;
    if (isCurrent && !TestSwitches::Take(_switches.Deprecated)) {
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
        const Ref<ClientToServerMessage> message = decoder.Decode(payload);
        const bool isHeard = _state == State::Stranger || IsPlaying() || message.As<PingRequest>();
        if (isHeard && _handler.HasHandlerFor(*message))
            _handler.Handle(*message);
        else
            QorLog::Info("No answer to " + message->ToString());
        if (!IsStranger())
            _lastHeard = _referee.Now();
    }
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
        lock.unlock();
        std::this_thread::sleep_until(frame.Due);
        try {
            _stream->Write(frame.Bytes);
        } catch (const IOException&) {
            return HangUp();
        }
        lock.lock();
    }
}

// ---- Who is there --------------------------------------------------------------------------------------------------

void PlayerSession::OnRegistration(const RegistrationRequest& request)
{
    _knownParts = request.ConfigIds;
    SendConfigurationNews();
    const Ref<RegistrationResponse> answer = _referee.Register();
    Welcome(answer->DeviceId.ToString(), *answer);
}

void PlayerSession::OnLogin(const LoginRequest& request)
{
    const Ref<ServerToClientMessage> answer = _referee.Login(request);
    if (answer.As<PlayerBannedResponse>())
        return Ban(*answer);
    if (!answer.As<LoginResponse>())
        return Send(*answer);
    _knownParts = request.ConfigIds;
    SendConfigurationNews();
    Welcome(request.DeviceId, *answer);
}

void PlayerSession::Welcome(std::string deviceId, const ServerToClientMessage& answer)
{
    const auto isPlaying = [this] { return IsPlaying(); };
    _handler.ClearResponseHandlers();
    _handler
        .SetHandler<GetProgressRequest>(
            [=, this](const auto&) { SendProgress(_referee.GetProgress(_deviceId, isPlaying)); })
        .SetHandler<UpdateProgressRequest>(
            [=, this](const auto& request) { SendProgress(_referee.Update(_deviceId, request, isPlaying)); })
        .SetHandler<ConflictDetailsRequest>([this](const auto& request) { _referee.Compare(_deviceId, request); })
        .SetHandler<EditServerTimeRequest>([this](const auto& request) { _referee.SetTime(request); })
        .SetHandler<CheckPlayerNameRequest>([this](const auto& request) {
            CheckPlayerNameResponse answer;
            answer.Name = request.Name;
            if (TestSwitches::Take(_switches.Refusing))
                answer.Error = "refused";
            Send(answer);
        })
        .SetHandler<GetPvpHistoryRequest>([this](const auto&) {
            PvpHistoryResponse answer;
            answer.History = _referee.PvpHistoryOf(_deviceId);
            Send(answer);
        })
        .SetHandler<ClientEventsRequest>([this](const auto&) { Send(ClientEventsResponse()); })
        // Reports that nobody reads here. They expect no answer.
        .SetHandler<SyncStateRequest>([](const auto&) {})
        .SetHandler<TrackTutorialStepRequest>([](const auto&) {});

    _deviceId = std::move(deviceId);
    Send(answer);
    Enter(State::Playing);
    // There may be more news by now.
    SendConfigurationNews();
    SendPendingOperations();
    _onPlayer(*this);
}

void PlayerSession::Enter(State state)
{
    _lastHeard = _referee.Now();
    _state = state;
}

void PlayerSession::KeepDeadlines()
{
    static constexpr int64_t StrangersSeconds = 10;
    static constexpr int64_t IdleSeconds = 15 * 60;
    const int64_t silence = _referee.Now() - _lastHeard;
    if (IsStranger() && silence >= StrangersSeconds)
        HangUp();
    else if (!IsStranger() && silence > IdleSeconds)
        Dismiss("server.idle");
}

void PlayerSession::Ban(const ServerToClientMessage& message)
{
    Enter(State::Banned);
    Send(message);
}

void PlayerSession::Dismiss(const std::string& errorCode)
{
    Enter(State::Dismissed);
    Send(ErrorResponse(errorCode));
}

// ---- What is sent --------------------------------------------------------------------------------------------------

void PlayerSession::SendConfigurationNews()
{
    std::scoped_lock lock(_lock);
    const Ref<ClientConfigAndId> current = _referee.Configuration();
    const ClientConfigAndId::Parts news = current->Diff(_knownParts);
    int remaining = news.Count();
    for (const auto& [id, part] : news) {
        ConfigChangedNotification notification;
        notification.Config = part;
        notification.RemainingNotifications = --remaining;
        Post(notification);
    }
    _knownParts = current->GetIdsOnly();
}

void PlayerSession::SendPendingOperations()
{
    std::scoped_lock lock(_lock);
    PendingOperationsNotification news;
    for (const Ref<PendingOperation>& operation : _referee.PendingOperationsOf(_deviceId)) {
        if (_knownOperations.insert(operation->Id).second)
            news.Operations.Add(operation);
    }
    if (!news.Operations.IsEmpty())
        Post(news);
}

void PlayerSession::SendProgress(const Ref<ServerToClientMessage>& answer)
{
    if (!answer)
        return;
    if (answer.As<UpdateProgressOkResponse>())
        return Send(*answer);
    {
        std::scoped_lock lock(_lock);
        Post(*answer);
        // The client begins anew, and forgets what it has not applied.
        _knownOperations.clear();
    }
    SendPendingOperations();
}

void PlayerSession::Send(const ServerToClientMessage& message)
{
    std::scoped_lock lock(_lock);
    Post(message);
}

void PlayerSession::Post(const ServerToClientMessage& message)
{
    if (TestSwitches::Take(_switches.Deaf))
        return;
    if (TestSwitches::Take(_switches.Disconnecting)) {
        _socket.Close();
        return;
    }
    const auto frame = EvaFrame::Write<ServerToClientMessage>(_writeBuffer, _encoder, message);
    const auto due = std::chrono::steady_clock::now() + std::chrono::milliseconds(_switches.Slow);
    _outgoing.push_back({due, {frame.begin(), frame.end()}});
    _changed.notify_all();
}

} // namespace GameServer
