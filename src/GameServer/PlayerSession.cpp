#include "GameServer/PlayerSession.h"

#include "Networking/Eva/Eva1DataStreamReader.h"
#include "Networking/Eva/EvaToObject.h"
#include "Networking/EvaFrame.h"
#include "Networking/Messages/AccountMessages.h"
#include "Networking/Messages/TrackingMessages.h"
#include "Networking/NetworkExceptions.h"
#include "Networking/ProtocolNegotiator.h"
#include "Networking/ServerApiVersion.h"
#include "Support/QorLog.h"

namespace GameServer {

PlayerSession::PlayerSession(
    int socket, const ServerCertificate& certificate, Referee& referee, const TestSwitches& switches)
    : _referee(referee),
      _switches(switches),
      _socket(socket),
      _writeBuffer(EvaFrame::HeaderSize + EvaFrame::MaxPayloadSize)
{
    _handler.SetHandler<PingRequest>([this](const PingRequest&) { Send(PingResponse()); })
        .SetHandler<RegistrationRequest>([this](const RegistrationRequest& request) { OnRegistration(request); })
        .SetHandler<LoginRequest>([this](const LoginRequest& request) { OnLogin(request); });
    _thread = std::thread([this, &certificate] { Run(certificate); });
}

PlayerSession::~PlayerSession()
{
    HangUp();
    _thread.join();
}

void PlayerSession::Run(const ServerCertificate& certificate)
{
    try {
        _stream = std::make_unique<TlsStream>(_socket, certificate.Context(), TlsStream::Role::Server);
        if (AgreeOnProtocol())
            AnswerMessages();
    } catch (const IOException&) {
        // The player has left.
    } catch (...) {
        QorLog::Exception("Ended a player's connection", std::current_exception());
    }
    _socket.Close();
    _hasEnded = true;
}

bool PlayerSession::AgreeOnProtocol()
{
    const auto answer = [this](std::string_view line) {
        _stream->Write({reinterpret_cast<const uint8_t*>(line.data()), line.size()});
    };
    if (ProtocolNegotiator::ReadLine(*_stream) == ServerApiVersion::ApiVersion) {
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
        ++_messageNumber;
        if (_handler.HasHandlerFor(*message))
            _handler.Handle(*message);
        else
            QorLog::Info("No answer to " + message->ToString());
    }
}

void PlayerSession::OnRegistration(const RegistrationRequest& request)
{
    SendConfigurationNews(request.ConfigIds);
    const Ref<RegistrationResponse> answer = _referee.Register();
    Welcome(answer->DeviceId.ToString());
    Send(*answer);
}

void PlayerSession::OnLogin(const LoginRequest& request)
{
    const Ref<LoginResponse> answer = _referee.Login(request);
    if (!answer)
        return Send(ErrorResponse("login.failed", request));
    SendConfigurationNews(request.ConfigIds);
    Welcome(request.DeviceId);
    Send(*answer);
}

void PlayerSession::Welcome(std::string deviceId)
{
    _isStranger = false;
    _handler
        .SetHandler<GetProgressRequest>(
            [this, deviceId](const GetProgressRequest&) { Send(*_referee.GetProgress(deviceId)); })
        .SetHandler<UpdateProgressRequest>([this, deviceId](const UpdateProgressRequest& request) {
            Send(HasBegun(_switches.Conflicting) ? *_referee.Dispute(deviceId) : *_referee.Update(deviceId, request));
        })
        .SetHandler<ConflictDetailsRequest>(
            [this, deviceId](const ConflictDetailsRequest& request) { _referee.Compare(deviceId, request); })
        .SetHandler<CheckPlayerNameRequest>([this](const CheckPlayerNameRequest& request) {
            CheckPlayerNameResponse answer;
            answer.Name = request.Name;
            Send(answer);
        })
        .SetHandler<ClientEventsRequest>([this](const ClientEventsRequest&) { Send(ClientEventsResponse()); });
}

/// Parts of the configuration that the client has in another form.
void PlayerSession::SendConfigurationNews(const ClientConfigAndId& known)
{
    const ClientConfigAndId& current = _referee.Configuration();
    List<ConfigChangedNotification> news;
    if (current.LanguageOverridesConfig && known.LanguageOverridesConfigId != current.LanguageOverridesConfigId) {
        news.emplace_back().Config.LanguageOverridesConfig = current.LanguageOverridesConfig;
        news.Last().Config.LanguageOverridesConfigId = current.LanguageOverridesConfigId;
    }
    if (current.OtherConfig && known.OtherConfigId != current.OtherConfigId) {
        news.emplace_back().Config.OtherConfig = current.OtherConfig;
        news.Last().Config.OtherConfigId = current.OtherConfigId;
    }
    for (int i = 0; i < news.Count(); ++i) {
        news[i].RemainingNotifications = news.Count() - 1 - i;
        Send(news[i]);
    }
}

void PlayerSession::Send(const ServerToClientMessage& message)
{
    if (HasBegun(_switches.Deaf))
        return;
    if (HasBegun(_switches.Disconnecting))
        throw IOException("Hung up, as the tests want it");
    std::this_thread::sleep_for(std::chrono::milliseconds(_switches.Slow));

    _stream->Write(EvaFrame::Write<ServerToClientMessage>(_writeBuffer, _encoder, message));
}

} // namespace GameServer
