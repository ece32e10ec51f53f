#include "Core/Connection/ServerConnector.h"

#include "Configuration/ConfigurationManager.h"
#include "Core/BuildInfo.h"
#include "Core/Conductor.h"
#include "Core/Connection/ServerSettings.h"
#include "Core/Logging/CrashDetection.h"
#include "Core/UserSettings.h"
#include "Debug/AutomaticTesting/AutomaticTestManager.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "Engine/Files/PreferenceStore.h"
#include "Engine/Host/Host.h"
#include "Engine/Math/Random.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Profile/ProfileConfiguration.h"
#include "Networking/Eva/Eva3DataStreamReader.h"
#include "Networking/Eva/EvaToObject.h"
#include "Networking/Eva/ObjectToEva.h"
#include "Networking/GameTime.h"
#include "Networking/Messages/AccountMessages.h"
#include "Networking/NetworkExceptions.h"
#include "Networking/ServerApiVersion.h"
#include "Networking/TcpServerConnection.h"
#include "Networking/VerifyingTlsAuthentication.h"
#include "QorCore/Language/Language.h"
#include "QorCore/Time/RealTimeQuery.h"
#include "QorCore/Tools/ExceptionExtension.h"
#include "Support/DeviceInfo.h"
#include "Support/PinnedAnnouncementManager.h"
#include "Support/RulesHost.h"
#include "Support/Text.h"
#include "Support/Tracking/AnalyticsManager.h"
#include "Support/Tracking/CrashReporting.h"
#include "Support/Tracking/FirebaseEvents.h"
#include "Support/Tracking/LogEventTracker.h"
#include "Support/Tracking/OnboardingTracker.h"

#include <algorithm>
#include <charconv>
#include <limits>

namespace Client {

using Engine::World;
using Networking::GameTime;
using Networking::TcpServerConnectionState;
using QorCore::TimeProvider;
using Support::QorLog;

DESCRIBE_CLASS(ServerConnector)
{
    describe.Inject("crashDetection", &ServerConnector::_crashDetection)
        .Inject("configurationManager", &ServerConnector::_configurationManager)
        .Inject("onboardingTracker", &ServerConnector::_onboardingTracker);
}

namespace {

/// The ids of crash reports are never shorter. They are public ones: the device's own id opens the account.
std::string DeviceIdForCrashlytics(const std::string& id)
{
    constexpr size_t MinLength = 4;
    return std::string(MinLength - std::min(MinLength, id.size()), '_') + id;
}

struct ServerAddress {
    std::string Host;
    int Port = 0;
};

/// Takes "lark://host:port/" apart. The host may be an address in brackets.
ServerAddress ParseUrl(const std::string& url)
{
    constexpr std::string_view Scheme = "lark://";
    const std::string place = url.substr(0, url.find('/', Scheme.size()));
    const size_t colon = place.rfind(':');
    ServerAddress address;
    if (place.starts_with(Scheme) && colon > Scheme.size()) {
        address.Host = Support::ReplaceAll(place.substr(Scheme.size(), colon - Scheme.size()), "[", "");
        address.Host = Support::ReplaceAll(address.Host, "]", "");
        std::from_chars(place.data() + colon + 1, place.data() + place.size(), address.Port);
    }
    if (address.Host.empty() || address.Port <= 0)
        throw Support::ArgumentException("Not the address of a server: " + url);
    return address;
}

/// Counts sleep, and is asked from the connection's own threads, too.
Networking::FrameConnection::Clock::time_point Now()
{
    return Networking::FrameConnection::Clock::time_point(
        std::chrono::milliseconds(QorCore::RealTimeQuery::AndroidBootTimeClockMillis()));
}

} // namespace

ServerConnector::ServerConnector() : _reconnectLogic([this] { Reconnect(); }) { }

ServerConnector::~ServerConnector() = default;

void ServerConnector::PostAwake()
{
    // Whoever asks for the server's time asks this device's clock from now on, which stands still within a frame.
    TimeProvider::Instance();
    GameTime::MonotonicClockMillis = TimeProvider::MonotonicClockMillis;
    Support::RulesHost::ServerTimeSeconds = GameTime::ServerTimeSeconds;
}

void ServerConnector::Initialize()
{
    QorLog::Info("Initializing ServerConnector");
    _tlsAuthentication
        = std::make_shared<Networking::VerifyingTlsAuthentication>(World::Current().Part<ServerSettings>().Pin);
    HandleMainServiceMessage<Networking::ErrorResponse>([this](const auto& response) { OnErrorResponse(response); });
    HandleMainServiceMessage<Networking::PingResponse>([](const auto&) {});
    HandleMainServiceMessage<Networking::PlayerBannedResponse>(
        [this](const auto& response) { OnPlayerBanned(response); });
    HandleMainServiceMessage<Networking::ConfigChangedNotification>([this](const auto& news) {
        // A new player has nothing yet that the old rules could be needed for.
        _configurationManager->UpdatePendingConfigurations(news.Config, news.RemainingNotifications, !IsRegistered());
    });
    _account.Load();
    CrashReporting::SetUserId(DeviceIdForCrashlytics(_account.PublicId()));
    ReconnectIfNeeded(true);
    QorSingletonBehavior::Initialize();
}

void ServerConnector::OnAppIniCompleted()
{
    _isAppInitCompleted = true;
    _appInitTime = int(World::Current().Clock().RealTime());
}

void ServerConnector::OnPause(bool isPaused)
{
    if (isPaused) {
        _loginRequestTimer.Deactivate();
        _pause = QorCore::RealTimer::Start();
        return _account.SaveIfNeeded();
    }
    TimeProvider::Instance().Resume();
    _reconnectLogic.GrantTime();
    // Nobody waited meanwhile.
    for (Request& request : _requests)
        request.Wait = QorCore::RealTimer::StartWithOffset(_pause.ElapsedMillis() - request.Wait.ElapsedMillis());
}

void ServerConnector::OnDestroy()
{
    _mainServiceConnection.reset();
}

const std::string& ServerConnector::DeviceId() const
{
    return _account.PublicId().empty() ? _account.DeviceId() : _account.PublicId();
}

int64_t ServerConnector::GetNewHash()
{
    const auto draw = [] { return uint64_t(Engine::Random::Index(std::numeric_limits<int>::max())); };
    const uint64_t high = draw();
    const uint64_t value = (high << 32) + draw();
    // So the server tells it from numbers that others made up.
    return int64_t(value ^ value << 1);
}

// ---- The connection ------------------------------------------------------------------------------------------------

void ServerConnector::ReconnectIfNeeded(bool isNewSession)
{
    if (_mainServiceTarget.empty())
        _mainServiceTarget = World::Current().Part<ServerSettings>().ServerUrl;
    _isNewSession = isNewSession;
    if (isNewSession)
        OnNewSessionStarted.Fire();
}

/// What the reconnect logic wants.
void ServerConnector::Reconnect()
{
    _mainServiceTarget = World::Current().Part<ServerSettings>().ServerUrl;
    if (_lostConnectionState == TcpServerConnectionState::Connected)
        _isNewSession = false;
}

void ServerConnector::OnFrame()
{
    if (!IsInitialized())
        return;
    _reconnectLogic.Update();
    if (_mainServiceTarget.empty())
        return;
    if (_mainServiceConnection)
        return _isAppInitCompleted ? HandleReceivedMessages() : LookAtReceivedMessage();
    try {
        StartConnecting();
    } catch (...) {
        HandleMainServiceConnectionError(TcpServerConnectionState::Connecting, std::current_exception());
    }
}

void ServerConnector::StartConnecting()
{
    constexpr int BufferSize = Networking::EvaFrame::MaxPayloadSize;
    constexpr int RequestTimeoutInSeconds = 10;
    constexpr int MaxIdleTimeInSeconds = 15;

    QorLog::Info("Start connecting");
    _mainLoggedIn = false;
    _requests.clear();
    _lastMainMessageFrame.clear();
    const ServerAddress address = ParseUrl(_mainServiceTarget);
    QorLog::Info("Connecting to main service via " + address.Host + ":" + std::to_string(address.Port));
    _mainServiceConnection = std::make_unique<Connection>(_reconnectLogic.IpVersion6(), address.Host, address.Port,
        std::make_unique<Networking::ObjectToEva1<Networking::ClientToServerMessage>>(),
        std::make_unique<Networking::EvaToObject<Networking::ServerToClientMessage>>(
            std::make_unique<Networking::Eva3DataStreamReader>()),
        BufferSize, BufferSize, _tlsAuthentication,
        Networking::ProtocolNegotiator(Networking::ServerApiVersion::ApiVersion), Now);
    _mainServiceConnection->SetResponseTimeout(RequestTimeoutInSeconds);
    _mainServiceConnection->SetKeepAlive(MaxIdleTimeInSeconds, Networking::PingRequest());

    _configurationManager->ResetPendingConfig();
    // What kept the secret from being read may be mended by now.
    if (IsRegistered() && _account.AuthToken().IsEmpty())
        _account.Load();
    if (IsRegistered())
        Login();
    else
        Register();
}

/// Until the game has started, nobody can do anything with a message or a failure.
void ServerConnector::LookAtReceivedMessage()
{
    if (const auto response = _mainServiceConnection->UpdateAndPeek().As<Networking::RegistrationResponse>())
        AttributeRegistration(*response);
    if (_mainServiceConnection->Closed())
        HandlePossibleRedirect();
}

void ServerConnector::HandleReceivedMessages()
{
    // Whoever handles a message may close the connection.
    while (_mainServiceConnection) {
        const auto message = _mainServiceConnection->UpdateAndReceive();
        if (!message)
            break;
        TakeAnswered([&](const Request& request) { return request.IsAnswer(*message); });
        _mainServiceMessageHandler.Handle(*message);
    }
    if (_mainServiceConnection && _mainServiceConnection->Closed())
        HandleMainServiceConnectionError(_mainServiceConnection->State(), _mainServiceConnection->Error());
    else
        EndOverdueWait();
}

void ServerConnector::CloseMainConnection()
{
    if (_mainServiceConnection)
        DropConnection();
    // Whoever wants a new one may have to wait for the network.
    _reconnectLogic.GrantTime();
}

void ServerConnector::DropConnection()
{
    _mainServiceTarget.clear();
    _mainServiceConnection.reset();
    _redirectCount = 0;
    _mainLoggedIn = false;
    OnMainServiceConnectionChanged.Fire(false);
    // Whoever waits for an answer would wait for ever.
    for (const Request& request : std::exchange(_requests, {})) {
        if (request.OnError)
            Engine::Guarded(this, [&] { request.OnError("offline"); });
    }
}

void ServerConnector::HandleMainServiceConnectionError(TcpServerConnectionState state, std::exception_ptr error)
{
    if (_mainServiceConnection) {
        if (HandlePossibleRedirect())
            return;
        // One redirect too many is a failure of its own.
        if (_mainServiceConnection->Error())
            error = _mainServiceConnection->Error();
    }
    if (const std::optional<std::string> code = ExtractErrorCode(error))
        EndConnection(*code, state, !_mainLoggedIn);
    else
        DropConnection();
}

void ServerConnector::EndConnection(const std::string& code, TcpServerConnectionState state, bool isInVain)
{
    _lostConnectionState = state;
    DropConnection();
    // Who is banned reads that, whatever becomes of the connection.
    if (!Conductor::HasBan())
        _reconnectLogic.OnError(code, state, isInVain);
}

bool ServerConnector::HandlePossibleRedirect()
{
    constexpr std::string_view RedirectPrefix = "try ";
    constexpr int MaxRedirects = 3;
    std::string url;
    try {
        if (const std::exception_ptr error = _mainServiceConnection->Error())
            std::rethrow_exception(error);
    } catch (const Networking::IncompatibleProtocolException& refusal) {
        if (refusal.Message().starts_with(RedirectPrefix))
            url = refusal.Message().substr(RedirectPrefix.size());
    } catch (...) {
    }
    if (url.empty())
        return false;

    if (++_redirectCount > MaxRedirects) {
        QorLog::Error("Circular redirection to " + url);
        _mainServiceConnection->Close(std::make_exception_ptr(Networking::ConnectionException("api.TooManyRedirects")));
        return false;
    }
    QorLog::Info("Redirected to " + url);
    _mainServiceConnection.reset();
    _mainServiceTarget = url;
    return true;
}

std::optional<std::string> ServerConnector::ExtractErrorCode(const std::exception_ptr& error) const
{
    if (!error)
        return std::nullopt;
    const std::string connection = "main connection, last message: " + _lastMainMessageFrame;
    bool isNetworkFailure = false;
    try {
        std::rethrow_exception(QorCore::GetBaseException(error));
    } catch (const Networking::IOException& cause) {
        isNetworkFailure = true;
        QorLog::Warn("Network error in " + connection + " exception: " + std::string(cause.TypeName()));
        if (const auto* socket = dynamic_cast<const Networking::SocketException*>(&cause)) {
            QorLog::Warn(Support::Format("The ErrorCode for socket exception: {0}. SocketErrorCode: {1}",
                {std::to_string(socket->ErrorCode), socket->Message()}));
        }
    } catch (...) {
        QorLog::Exception("Error in " + connection, error);
    }

    try {
        std::rethrow_exception(error);
    } catch (const Networking::IncompatibleProtocolException& refusal) {
        return "api." + refusal.Message();
    } catch (const Networking::ConnectionException& end) {
        return end.Message();
    } catch (const Networking::UntrustedServerException&) {
        return "network.untrusted";
    } catch (const Support::Exception& failure) {
        if (isNetworkFailure)
            return "network";
        return dynamic_cast<const Support::ProtocolException*>(&failure) ? "network.protocol" : failure.Message();
    } catch (const std::exception& failure) {
        return failure.what();
    }
}

// ---- Registration and login ----------------------------------------------------------------------------------------

template <typename Request> Request ServerConnector::DescribeClient()
{
    const Engine::Device& device = World::Current().Part<Engine::Host>().Device();
    Request request;
    request.Language = Support::ToText(QorCore::Language::Current());
    request.DeviceIdentifier = DeviceInfo::UniqueId();
    request.DeviceModel = device.Model;
    request.DeviceOs = device.System;
    request.ClientVersion = BuildInfo::Version;
    request.ClientBuild = BuildInfo::Build;
    request.ConfigIds = _configurationManager->ActiveConfigIds();
    request.RunningInEmulator = DeviceInfo::IsEmulator();
    request.AppStartupDurationSeconds = _appInitTime;
    return request;
}

static Networking::HardwareInfo DescribeHardware()
{
    const Engine::Device& device = World::Current().Part<Engine::Host>().Device();
    Networking::HardwareInfo hardware;
    hardware.SystemMemorySize = device.MemoryMegabytes;
    hardware.GraphicsMemorySize = device.GraphicsMemoryMegabytes;
    hardware.GraphicsDeviceName = device.GraphicsName;
    hardware.GraphicsDeviceVendor = device.GraphicsVendor;
    hardware.ProcessorCoreCount = device.CoreCount;
    hardware.ProcessorFrequency = device.CoreMegahertz;
    return hardware;
}

/// What was logged since the last sending; absent when that is nothing.
static std::optional<LogEventTracker::Events> NextEvents()
{
    auto events = LogEventTracker::Instance().GetNextBatch();
    return events.IsEmpty() ? std::nullopt : std::optional(std::move(events));
}

void ServerConnector::SendTimed(const Networking::ClientToServerMessage& request)
{
    _lastMainMessageFrame = request.Frame();
    _mainServiceConnection->Send(request, true);
}

void ServerConnector::Register()
{
    auto request = DescribeClient<Networking::RegistrationRequest>();
    request.InstallId = World::Current().Part<Engine::PreferenceStore>().GetString("install_id");
    request.DeviceHardwareInfo = DescribeHardware();
    request.PreRegistrationEvents = NextEvents();
    const int eventCount = request.PreRegistrationEvents ? request.PreRegistrationEvents->Count() : 0;
    HandleMainServiceMessage<Networking::RegistrationResponse>([this, eventCount](const auto& response) {
        LogEventTracker::Instance().AckSentBatch(eventCount);
        OnRegistrationResponse(response);
    });
    Expect<Networking::RegistrationResponse, Networking::PlayerBannedResponse>(request);
    SendTimed(request);
    _onboardingTracker->TrackStep("registration.started");
}

void ServerConnector::Login()
{
    auto request = DescribeClient<Networking::LoginRequest>();
    request.DeviceId = _account.DeviceId();
    request.AuthToken = _account.AuthToken();
    request.HardwareInfo = DescribeHardware();
    request.IsNewSession = _isNewSession;
    request.AppLaunchTime = _firstLoginTime;
    request.Crashed = _crashDetection->CrashedLastSession();
    request.PinnedAnnouncementTimestamp = PinnedAnnouncementManager::PinnedAnnouncementTimestamp();
    request.PreLoginEvents = NextEvents();
    const int eventCount = request.PreLoginEvents ? request.PreLoginEvents->Count() : 0;
    HandleMainServiceMessage<Networking::LoginResponse>([this, eventCount](const auto& response) {
        _crashDetection->ResetCrashedLastSession();
        LogEventTracker::Instance().AckSentBatch(eventCount);
        OnLoginResponse(response);
    });
    Expect<Networking::LoginResponse, Networking::PlayerBannedResponse>(request);
    _loginRequestTimer = QorCore::RealTimer::Start();
    SendTimed(request);
}

void ServerConnector::OnLoginResponse(const Networking::LoginResponse& response)
{
    Conductor::ForgetBan();
    GameTime::UpdateClientServerTimeDiff(response.ServerTime, true);
    if (_firstLoginTime == 0)
        _firstLoginTime = GameTime::ServerTimeSeconds();
    if (UserSettings::Settings().RegistrationTime == 0)
        UserSettings::Settings().RegistrationTime = response.ServerTime;
    if (response.RestartRequested)
        Conductor::ForceQuitOnNextSafePause("Restart requested during login", true);
    AnalyticsManager::TrackLogin(response.PlayerId.ToString());
    _mainLoggedIn = true;
    _reconnectLogic.Connected();
    SetPlayerId(response.PlayerId);
    SetConnectionBasedConfig(response.ConnectionBasedConfig);
    OnMainServiceConnectionChanged.Fire(true);
    if (_loginRequestTimer.Active())
        OnLoginResponseReceived.Fire(float(_loginRequestTimer.ElapsedMillis()) / 1000);
    _onboardingTracker->TrackStep("lifecycle.login_completed");
}

void ServerConnector::OnRegistrationResponse(const Networking::RegistrationResponse& response)
{
    Conductor::ForgetBan();
    _account.Set(response.DeviceId.ToString(), response.AuthToken, response.PublicId);
    UserSettings::Settings().RegistrationTime = response.ServerTime;
    AttributeRegistration(response);
    _mainLoggedIn = true;
    SetPlayerId(response.PlayerId);
    SetConnectionBasedConfig(response.ConnectionBasedConfig);
    AutomaticTestManager::TrustedClient = response.Trusted;
    _onboardingTracker->TrackStep("registration.finished");
    OnRegistrationComplete.Fire(response);
    OnMainServiceConnectionChanged.Fire(true);
}

/// Once in a run, as soon as the answer is there.
void ServerConnector::AttributeRegistration(const Networking::RegistrationResponse& response)
{
    if (std::exchange(_attributedRegistration, true))
        return;
    AnalyticsManager::TrackRegistration(response.PlayerId.ToString(), response.PublicId);
    const std::string id = DeviceIdForCrashlytics(response.PublicId);
    CrashReporting::SetUserId(id);
    FirebaseEvents::RegisterUser(id);
}

void ServerConnector::SetPlayerId(const Support::BsonObjectId& id)
{
    _playerId = id;
    FirebaseEvents::RegisterUser(id.ToString());
    if (UserSettings::PassOnTo(id))
        OnPlayerChanged.Fire();
}

void ServerConnector::SetConnectionBasedConfig(const Networking::ConnectionBasedConfig& config)
{
    _connectionBasedConfig = config;
    CrashReporting::SetCountry(config.DetectedRegionCode.value_or(""));
}

void ServerConnector::OnErrorResponse(const Networking::ErrorResponse& response)
{
    const std::string frame = response.RequestFrame.value_or("");
    const auto refused = TakeAnswered([&](const Request& request) { return request.Frame == frame; });
    if (refused && refused->OnError)
        return refused->OnError(response.Code);
    // Whoever asked has given up by now.
    if (!refused && _connectionsInVain.contains(frame))
        return;
    if (BuildInfo::IsBeta && response.Code == "login.failed") {
        // Test servers forget their players. The next connection brings a new account.
        _account.Forget();
        _mainServiceConnection.reset();
        return;
    }
    _mainServiceConnection->Close(std::make_exception_ptr(Networking::ConnectionException(response.Code)));
}

void ServerConnector::OnPlayerBanned(const Networking::PlayerBannedResponse& response)
{
    // It may come in mid-play.
    _mainLoggedIn = false;
    if (response.AllowContactSupport || response.AllowReadMails) {
        GameTime::UpdateClientServerTimeDiff(response.ServerTime, false);
        if (UserSettings::Settings().RegistrationTime == 0)
            UserSettings::Settings().RegistrationTime = response.ServerTime;
        _reconnectLogic.Connected();
        SetPlayerId(response.PlayerId);
        _connectionBasedConfig = {};
        OnMainServiceConnectionChanged.Fire(true);
    }
    Conductor::PlayerBanned(response);
}

// ---- What others send ----------------------------------------------------------------------------------------------

bool ServerConnector::MainServiceConnected() const
{
    return _mainLoggedIn && _mainServiceConnection && !_mainServiceConnection->Closed();
}

bool ServerConnector::IsWaitingForServer() const
{
    return _mainServiceConnection && !_mainServiceConnection->Closed()
        && (_mainServiceConnection->IsWaiting() || !_requests.empty());
}

bool ServerConnector::VerifyMainServiceConnected(
    const Networking::ClientToServerMessage& message, const ErrorCallback& onError) const
{
    if (MainServiceConnected())
        return true;
    if (onError) {
        onError("offline");
    } else {
        QorLog::Info(
            "Unexpected server request while main service connection is lost: " + std::string(message.Frame()));
        Conductor::ErrorOccurred("network.offline");
    }
    return false;
}

void ServerConnector::SendMainServiceMessage(const Networking::ClientToServerMessage& message, bool canDropIfOffline)
{
    const auto logFailure = [&](const std::string& code) {
        QorLog::Info("Failed to send message: " + std::string(message.Frame()) + " error: " + code);
    };
    if (VerifyMainServiceConnected(message, canDropIfOffline ? ErrorCallback(logFailure) : nullptr))
        Send(message);
}

void ServerConnector::Send(const Networking::ClientToServerMessage& message)
{
    _lastMainMessageFrame = message.Frame();
    _mainServiceConnection->Send(message, false);
}

void ServerConnector::CheckPlayerName(const std::string& name,
    std::function<void(const Networking::CheckPlayerNameResponse&)> onAnswer, ErrorCallback onFailure)
{
    using Networking::CheckPlayerNameResponse;
    const GameLogic::ProfileConfiguration& profile = *_configurationManager->LogicConfiguration()->Profile;
    const int length = Support::Utf16Length(name);
    const bool isTooShort = length < profile.MinPlayerNameLength;
    if (isTooShort || (profile.MaxPlayerNameLength > 0 && length > profile.MaxPlayerNameLength)) {
        CheckPlayerNameResponse refusal;
        refusal.Name = GameLogic::PlayerName(name);
        refusal.Error = isTooShort ? CheckPlayerNameResponse::ErrorTooShort : CheckPlayerNameResponse::ErrorTooLong;
        return onAnswer(refusal);
    }
    Networking::CheckPlayerNameRequest request;
    request.Name = GameLogic::PlayerName(name);
    request.LanguageCode = QorCore::Language::GetISOCode(QorCore::Language::GetSystemLanguage());
    SendMainServiceRequest<CheckPlayerNameResponse>(request, std::move(onAnswer), std::move(onFailure));
}

// ---- What the server owes ------------------------------------------------------------------------------------------

std::optional<ServerConnector::Request> ServerConnector::TakeAnswered(
    const std::function<bool(const Request&)>& isMeant)
{
    const auto found = std::ranges::find_if(_requests, isMeant);
    if (found == _requests.end())
        return std::nullopt;
    Request answered = std::move(*found);
    _requests.erase(found);
    _connectionsInVain.erase(answered.Frame);
    return answered;
}

/// A server that has lost a request may live on. It is asked again over a new connection, until that has been in vain
/// too often.
void ServerConnector::EndOverdueWait()
{
    constexpr int PatienceMillis = 20'000;
    constexpr int MostConnectionsInVain = 3;
    if (_requests.empty() || !_mainServiceConnection)
        return;
    if (_mainServiceConnection->IsReceiving())
        return RenewPatience();
    if (_requests.front().Wait.ElapsedMillis() <= PatienceMillis)
        return;
    const Request overdue = _requests.front();
    int& inVain = _connectionsInVain[overdue.Frame];
    inVain = std::min(inVain + 1, MostConnectionsInVain);
    QorLog::Info(overdue.Frame + " is not answered, connections in vain: " + std::to_string(inVain));
    const bool isHopeless = inVain == MostConnectionsInVain;
    if (!isHopeless || !overdue.OnError)
        return EndConnection("network", _mainServiceConnection->State(), isHopeless);
    _requests.erase(_requests.begin());
    overdue.OnError("network");
}

void ServerConnector::RenewPatience()
{
    for (Request& request : _requests)
        request.Wait = QorCore::RealTimer::Start();
}

} // namespace Client
