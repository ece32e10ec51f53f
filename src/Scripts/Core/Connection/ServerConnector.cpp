/*
 * Opens the connection to the game server, logs the device's account in or registers a new one,
 * and brings answers back to the callers. The work happens in OnFrame: while _mainServiceTarget
 * holds a url and there is no connection, StartConnecting opens one and sends the login or
 * registration. Later frames pass received messages through HandleReceivedMessages to their
 * handlers. Requests wait in _requests until an answer of a matching class, an error, a lost
 * connection or a timeout removes them. Failures go through EndConnection to the reconnect logic,
 * whose callback Reconnect sets the target anew. Initialize must run first, since it loads the
 * account and sets the first handlers.
 */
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

/// The crash reports need ids of at least four characters.
std::string DeviceIdForCrashlytics(const std::string& id)
{
    constexpr size_t MinLength = 4;
    // Pads on the left: "ab" becomes "__ab", and an empty id becomes "____". The min keeps the
    // unsigned subtraction from wrapping around for ids longer than four characters.
    return std::string(MinLength - std::min(MinLength, id.size()), '_') + id;
}

/// The host and the port of "lark://host:port/". The host may be an address in brackets.
std::pair<std::string, int> ParseUrl(const std::string& url)
{
    constexpr std::string_view Scheme = "lark://";
    const std::string place = url.substr(0, url.find('/', Scheme.size()));
    // The last colon, because an address in brackets has colons of its own.
    const size_t colon = place.rfind(':');
    std::string host;
    int port = 0;
    // A url without a port still has the colon of the scheme, at 4. The comparison rejects that
    // one, and also an empty host, where the colon directly follows the scheme.
    if (place.starts_with(Scheme) && colon > Scheme.size()) {
        host = place.substr(Scheme.size(), colon - Scheme.size());
        std::erase_if(host, [](char c) { return c == '[' || c == ']'; });
        std::from_chars(place.data() + colon + 1, place.data() + place.size(), port);
    }
    // from_chars leaves the port at 0 when there are no digits or the number doesn't fit an int,
    // so those cases end here as well.
    if (host.empty() || port <= 0)
        throw Support::ArgumentException("Not the address of a server: " + url);
    return {host, port};
}

/// Goes on while the device sleeps. The connection's threads call it, too.
Networking::FrameConnection::Clock::time_point Now()
{
    return Networking::FrameConnection::Clock::time_point(
        std::chrono::milliseconds(QorCore::RealTimeQuery::AndroidBootTimeClockMillis()));
}

} // namespace

ServerConnector::ServerConnector() : _reconnectLogic([this] { Reconnect(); }) { }

// Defined here because the header only declares the connection's class, and the unique_ptr needs
// the complete class to delete it.
ServerConnector::~ServerConnector() = default;

void ServerConnector::PostAwake()
{
    // From now on the server's time moves with the device's clock, which stands still within a frame.
    TimeProvider::Instance();
    // The two assignments form a chain: the rules ask GameTime for the server's time, and GameTime
    // takes its progress from the device's clock.
    GameTime::MonotonicClockMillis = TimeProvider::MonotonicClockMillis;
    Support::RulesHost::ServerTimeSeconds = GameTime::ServerTimeSeconds;
}

void ServerConnector::Initialize()
{
    // The order matters. The handlers are set before a connection can deliver anything, and the
    // account is loaded before its id goes to the crash reports. ReconnectIfNeeded merely notes
    // the target; the connection is opened by OnFrame, which does nothing until the component is
    // initialized.
    QorLog::Info("Initializing ServerConnector");
    _tlsAuthentication
        = std::make_shared<Networking::VerifyingTlsAuthentication>(World::Current().Part<ServerSettings>().Pin);
    HandleMainServiceMessage<Networking::ErrorResponse>([this](const auto& response) { OnErrorResponse(response); });
    HandleMainServiceMessage<Networking::PingResponse>([](const auto&) {});
    HandleMainServiceMessage<Networking::PlayerBannedResponse>(
        [this](const auto& response) { OnPlayerBanned(response); });
    HandleMainServiceMessage<Networking::ConfigChangedNotification>([this](const auto& news) {
        // A new player has no progress that depends on the old rules.
        _configurationManager->UpdatePendingConfigurations(news.Config, news.RemainingNotifications, !IsRegistered());
    });
    _account.Load();
    CrashReporting::SetUserId(DeviceIdForCrashlytics(DeviceId()));
    ReconnectIfNeeded(true);
    QorSingletonBehavior::Initialize();
}

void ServerConnector::OnAppIniCompleted()
{
    // From now on OnFrame handles messages instead of only looking at the next one.
    _isAppInitCompleted = true;
    // Cut to whole seconds. DescribeClient sends it with each login and registration, as 0 while
    // the start is still under way.
    _appInitTime = int(World::Current().Clock().RealTime());
}

void ServerConnector::OnPause(bool isPaused)
{
    if (isPaused) {
        // A login time that included the pause would be misleading. OnLoginResponse reports none
        // when this timer is inactive.
        _loginRequestTimer.Deactivate();
        // Needed on return to take the pause out of the waiting times. A request that had waited 5
        // s before a pause of 60 s then shows 65,000 ms, and 60,000 - 65,000 gives an offset of
        // -5,000: its new timer starts 5 s in the past.
        _pause = QorCore::RealTimer::Start();
        return _account.SaveAgainIfNeeded();
    }
    TimeProvider::Instance().Resume();
    _reconnectLogic.GrantTime();
    // The pause doesn't count as waiting.
    for (Request& request : _requests)
        request.Wait = QorCore::RealTimer::StartWithOffset(_pause.ElapsedMillis() - request.Wait.ElapsedMillis());
}

void ServerConnector::OnDestroy()
{
    // Unlike DropConnection, this tells neither the listeners nor the callers of open requests.
    _mainServiceConnection.reset();
}

const std::string& ServerConnector::DeviceId() const
{
    // Before a registration there may be neither id, and the result is empty.
    return _account.PublicId().empty() ? _account.DeviceId() : _account.PublicId();
}

int64_t ServerConnector::GetNewHash()
{
    // Each draw stays below 2^31, so bits 31 and 63 of the combined value are 0. The arithmetic is
    // unsigned because the shift below may reach the top bit.
    const auto draw = [] { return uint64_t(Engine::Random::Index(std::numeric_limits<int>::max())); };
    const uint64_t high = draw();
    const uint64_t value = (high << 32) + draw();
    // The server recognises made-up numbers by their lack of this pattern.
    return int64_t(value ^ value << 1);
}

// ---- The connection ------------------------------------------------------------------------------------------------

void ServerConnector::ReconnectIfNeeded(bool isNewSession)
{
    // A target that is already set stays, so a running connection or a redirect isn't disturbed.
    if (_mainServiceTarget.empty())
        _mainServiceTarget = World::Current().Part<ServerSettings>().ServerUrl;
    // Read by the next Login. A connection that is already logged in doesn't send it again.
    _isNewSession = isNewSession;
    if (isNewSession)
        OnNewSessionStarted.Fire();
}

/// Called by the reconnect logic.
void ServerConnector::Reconnect()
{
    // Replaces the target unconditionally, so the new attempt starts at the configured server and
    // not where a redirect led. The session goes on only if the lost connection had been
    // established; after a failed attempt the flag keeps its value, and a new session is still
    // announced as new.
    _mainServiceTarget = World::Current().Part<ServerSettings>().ServerUrl;
    if (_lostConnectionState == TcpServerConnectionState::Connected)
        _isNewSession = false;
}

void ServerConnector::OnFrame()
{
    if (!IsInitialized())
        return;
    constexpr int MillisBetweenTries = 10'000;
    // This runs in each frame, hence the minimum of 10 s between tries.
    _account.SaveAgainIfNeeded(MillisBetweenTries);
    // Comes before the check of the target: if the logic calls Reconnect here, the connection
    // opens in this same frame.
    _reconnectLogic.Update();
    if (_mainServiceTarget.empty())
        return;
    if (_mainServiceConnection)
        return _isAppInitCompleted ? HandleReceivedMessages() : LookAtReceivedMessage();
    // A malformed url throws, too. It then takes the same way as a failure of the network, as one
    // that happened while connecting.
    try {
        StartConnecting();
    } catch (...) {
        HandleMainServiceConnectionError(TcpServerConnectionState::Connecting, std::current_exception());
    }
}

void ServerConnector::StartConnecting()
{
    constexpr int BufferSize = Networking::EvaFrame::MaxPayloadSize;
    /// For login, registration and pings only. EndOverdueWait watches the other requests.
    constexpr int RequestTimeoutInSeconds = 10;
    constexpr int MaxIdleTimeInSeconds = 15;

    QorLog::Info("Start connecting");
    // Nothing of the previous connection may leak into this one. After a redirect its login or
    // registration may still be listed; that request has no error callback, so it can go silently.
    // Its response handler goes, too, because Login or Register sets a new one.
    _mainLoggedIn = false;
    _requests.clear();
    _mainServiceMessageHandler.ClearResponseHandlers();
    _lastMainMessageFrame.clear();
    // Throws before a connection exists, so OnFrame has nothing to close.
    const auto [host, port] = ParseUrl(_mainServiceTarget);
    QorLog::Info("Connecting to main service via " + host + ":" + std::to_string(port));
    _mainServiceConnection = std::make_unique<Connection>(_reconnectLogic.IpVersion6(), host, port,
        std::make_unique<Networking::ObjectToEva1<Networking::ClientToServerMessage>>(),
        std::make_unique<Networking::EvaToObject<Networking::ServerToClientMessage>>(
            std::make_unique<Networking::Eva3DataStreamReader>()),
        BufferSize, BufferSize, _tlsAuthentication,
        Networking::ProtocolNegotiator(Networking::ServerApiVersion::ApiVersion), Now);
    _mainServiceConnection->SetResponseTimeout(RequestTimeoutInSeconds);
    _mainServiceConnection->SetKeepAlive(MaxIdleTimeInSeconds, Networking::PingRequest());

    _configurationManager->ResetPendingConfig();
    // The secret may have become readable.
    if (IsRegistered() && _account.AuthToken().IsEmpty())
        _account.Load();
    // The device id alone decides. An account whose token is still empty after the second Load
    // logs in all the same, instead of being replaced by a new registration.
    if (IsRegistered())
        Login();
    else
        Register();
}

/// Until the game has started, messages and failures wait.
void ServerConnector::LookAtReceivedMessage()
{
    // The message is only peeked at and stays for HandleReceivedMessages. The same response
    // therefore shows up in each frame until the start is completed, and _attributedRegistration
    // makes sure that it is reported once. OnRegistrationResponse clears the flag again.
    const auto response = _mainServiceConnection->UpdateAndPeek().As<Networking::RegistrationResponse>();
    if (response && !std::exchange(_attributedRegistration, true)) {
        const std::string deviceId = response->DeviceId.ToString();
        AnalyticsManager::TrackRegistration(response->PlayerId.ToString(), deviceId);
        const std::string id = DeviceIdForCrashlytics(response->PublicId.empty() ? deviceId : response->PublicId);
        CrashReporting::SetUserId(id);
        FirebaseEvents::RegisterUser(id);
    }
    // A redirect can be followed at once, since the player doesn't notice it. For another failure
    // the closed connection is kept, and HandleReceivedMessages finds it after the start.
    if (_mainServiceConnection->Closed())
        HandlePossibleRedirect();
}

void ServerConnector::HandleReceivedMessages()
{
    // A handler may close the connection.
    while (_mainServiceConnection) {
        const auto message = _mainServiceConnection->UpdateAndReceive();
        if (!message)
            break;
        // Answers carry no number of their request; the oldest request that accepts the class
        // counts as answered. It must leave the list before the handler runs. Otherwise a handler
        // that closes the connection would make DropConnection report "offline" for a request that
        // has its answer.
        TakeAnswered(
            std::ranges::find_if(_requests, [&](const Request& request) { return request.IsAnswer(*message); }));
        _mainServiceMessageHandler.Handle(*message);
    }
    // Checked after the loop, so messages that arrived before the end are still handled.
    if (_mainServiceConnection && _mainServiceConnection->Closed())
        HandleMainServiceConnectionError(_mainServiceConnection->State(), _mainServiceConnection->Error());
    else
        EndOverdueWait();
}

void ServerConnector::CloseMainConnection()
{
    if (_mainServiceConnection)
        DropConnection();
    // A new connection may have to wait for the network.
    _reconnectLogic.GrantTime();
}

void ServerConnector::DropConnection()
{
    // The members are reset before anyone is told. Listeners and callbacks thus find the
    // connection gone, and a listener that calls ReconnectIfNeeded sets a target that isn't
    // cleared afterwards. The requests are moved out of the member first, so callbacks can't
    // disturb the loop.
    _mainServiceTarget.clear();
    _mainServiceConnection.reset();
    _redirectCount = 0;
    _mainLoggedIn = false;
    OnMainServiceConnectionChanged.Fire(false);
    // These answers can't come any more.
    for (const Request& request : std::exchange(_requests, {})) {
        if (request.OnError)
            Engine::Guarded(this, [&] { request.OnError("offline"); });
    }
}

void ServerConnector::HandleMainServiceConnectionError(TcpServerConnectionState state, std::exception_ptr error)
{
    // There is no connection if StartConnecting failed before making one. In that case the error
    // given by the caller is used.
    if (_mainServiceConnection) {
        if (HandlePossibleRedirect())
            return;
        // Too many redirects end the connection with an error of their own.
        if (_mainServiceConnection->Error())
            error = _mainServiceConnection->Error();
    }
    // An end without an error doesn't reach the reconnect logic; the connection then stays closed
    // until a new one is requested. Only Login and Register set response handlers, so a remaining
    // one means that the connection ended before they were answered.
    if (const std::optional<std::string> code = ExtractErrorCode(error))
        EndConnection(*code, state, _mainServiceMessageHandler.HasResponseHandlers());
    else
        DropConnection();
}

void ServerConnector::EndConnection(const std::string& code, TcpServerConnectionState state, bool isInVain)
{
    // Both steps must precede OnError. Reconnect reads the state, and it sets the target, which a
    // later DropConnection would clear again.
    _lostConnectionState = state;
    DropConnection();
    // The dialog about a ban stays.
    if (!Conductor::HasBan())
        _reconnectLogic.OnError(code, state, isInVain);
}

bool ServerConnector::HandlePossibleRedirect()
{
    constexpr std::string_view RedirectPrefix = "try ";
    constexpr int MaxRedirects = 3;
    std::string url;
    try {
        // Rethrowing is the way to learn the class of a stored exception.
        if (const std::exception_ptr error = _mainServiceConnection->Error())
            std::rethrow_exception(error);
    } catch (const Networking::IncompatibleProtocolException& refusal) {
        if (refusal.Message().starts_with(RedirectPrefix))
            url = refusal.Message().substr(RedirectPrefix.size());
    } catch (...) {
    }
    if (url.empty())
        return false;

    // The count goes back to 0 only in DropConnection. Redirects 1 to 3 are followed; the fourth
    // closes the connection with an error that HandleMainServiceConnectionError then picks up.
    if (++_redirectCount > MaxRedirects) {
        QorLog::Error("Circular redirection to " + url);
        _mainServiceConnection->Close(std::make_exception_ptr(Networking::ConnectionException("api.TooManyRedirects")));
        return false;
    }
    QorLog::Info("Redirected to " + url);
    // DropConnection would be wrong here: it would reset the count and report a lost connection.
    // With just the target replaced, OnFrame connects again in a later frame.
    _mainServiceConnection.reset();
    _mainServiceTarget = url;
    return true;
}

std::optional<std::string> ServerConnector::ExtractErrorCode(const std::exception_ptr& error) const
{
    if (!error)
        return std::nullopt;
    // The error is examined twice. Its innermost cause decides whether the network failed and how
    // it is logged; the outer exception below yields the code.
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
        // A refusal "Outdated" would become "api.Outdated". ConnectionException already carries a
        // complete code, for example one that OnErrorResponse passed to Close.
        return "api." + refusal.Message();
    } catch (const Networking::ConnectionException& end) {
        return end.Message();
    } catch (const Networking::UntrustedServerException&) {
        return "network.untrusted";
    } catch (const Support::Exception& failure) {
        // The network takes precedence: a protocol error that was caused by an IOException counts
        // as "network", not as "network.protocol".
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
    // Serves LoginRequest and RegistrationRequest alike; a class used here needs these fields
    // under these names.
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

/// The unsent part of the log, or none.
static std::optional<LogEventTracker::Events> NextEvents()
{
    // Taking a batch doesn't settle it. Only the response handlers of Login and Register call
    // AckSentBatch, so events whose request got no answer aren't acknowledged.
    auto events = LogEventTracker::Instance().GetNextBatch();
    return events.IsEmpty() ? std::nullopt : std::optional(std::move(events));
}

void ServerConnector::Register()
{
    auto request = DescribeClient<Networking::RegistrationRequest>();
    request.InstallId = World::Current().Part<Engine::PreferenceStore>().GetString("install_id");
    request.DeviceHardwareInfo = DescribeHardware();
    request.PreRegistrationEvents = NextEvents();
    // Kept by value in the handler, because the request is gone when the answer arrives.
    const int eventCount = request.PreRegistrationEvents ? request.PreRegistrationEvents->Count() : 0;
    _mainServiceMessageHandler.SetResponseHandler<Networking::RegistrationResponse>(
        [this, eventCount](const auto& response) {
            LogEventTracker::Instance().AckSentBatch(eventCount);
            OnRegistrationResponse(response);
        });
    // A ban is an answer as well and ends the wait. There is no error callback, so an overdue or
    // refused registration ends the connection.
    Expect<Networking::RegistrationResponse, Networking::PlayerBannedResponse>(request);
    Send(request, true);
    _onboardingTracker->TrackStep("registration.started");
}

void ServerConnector::Login()
{
    auto request = DescribeClient<Networking::LoginRequest>();
    request.DeviceId = _account.DeviceId();
    request.AuthToken = _account.AuthToken();
    request.HardwareInfo = DescribeHardware();
    request.IsNewSession = _isNewSession;
    // The time of the first login since the program started, or 0 if this is the first.
    request.AppLaunchTime = _firstLoginTime;
    request.Crashed = _crashDetection->CrashedLastSession();
    request.PinnedAnnouncementTimestamp = PinnedAnnouncementManager::PinnedAnnouncementTimestamp();
    request.PreLoginEvents = NextEvents();
    const int eventCount = request.PreLoginEvents ? request.PreLoginEvents->Count() : 0;
    // The crash flag and the events are settled only when the server has answered. If the
    // connection is lost before, the next login reports them again.
    _mainServiceMessageHandler.SetResponseHandler<Networking::LoginResponse>([this, eventCount](const auto& response) {
        _crashDetection->ResetCrashedLastSession();
        LogEventTracker::Instance().AckSentBatch(eventCount);
        OnLoginResponse(response);
    });
    Expect<Networking::LoginResponse, Networking::PlayerBannedResponse>(request);
    _loginRequestTimer = QorCore::RealTimer::Start();
    Send(request, true);
}

void ServerConnector::OnLoginResponse(const Networking::LoginResponse& response)
{
    Conductor::ForgetBan();
    // Must come before ServerTimeSeconds is read below, which depends on this difference.
    GameTime::UpdateClientServerTimeDiff(response.ServerTime, true);
    // Set once and kept over reconnects, so later logins send the same launch time.
    if (_firstLoginTime == 0)
        _firstLoginTime = GameTime::ServerTimeSeconds();
    if (UserSettings::Settings().RegistrationTime == 0)
        UserSettings::Settings().RegistrationTime = response.ServerTime;
    if (response.RestartRequested)
        Conductor::ForceQuitOnNextSafePause("Restart requested during login", true);
    AnalyticsManager::TrackLogin(response.PlayerId.ToString());
    _mainLoggedIn = true;
    _reconnectLogic.Connected();
    // Comes before the event that announces the service, so its listeners already see the right
    // player, and OnPlayerChanged has fired by then.
    SetPlayerId(response.PlayerId);
    SetConnectionBasedConfig(response.ConnectionBasedConfig);
    OnMainServiceConnectionChanged.Fire(true);
    // Inactive if the app was paused while the login was under way. Otherwise 1,500 ms are
    // reported as 1.5.
    if (_loginRequestTimer.Active())
        OnLoginResponseReceived.Fire(float(_loginRequestTimer.ElapsedMillis()) / 1000);
    _onboardingTracker->TrackStep("lifecycle.login_completed");
}

void ServerConnector::OnRegistrationResponse(const Networking::RegistrationResponse& response)
{
    Conductor::ForgetBan();
    // From here on IsRegistered is true and DeviceId returns the new id, which the next line
    // relies on.
    _account.Set(response.DeviceId.ToString(), response.AuthToken, response.PublicId);
    CrashReporting::SetUserId(DeviceIdForCrashlytics(DeviceId()));
    UserSettings::Settings().RegistrationTime = response.ServerTime;
    // If LookAtReceivedMessage has reported this registration already, it isn't reported again.
    // The exchange also readies the flag for another registration.
    if (!std::exchange(_attributedRegistration, false))
        AnalyticsManager::TrackRegistration(response.PlayerId.ToString(), response.DeviceId.ToString());
    _mainLoggedIn = true;
    SetConnectionBasedConfig(response.ConnectionBasedConfig);
    SetPlayerId(response.PlayerId);
    AutomaticTestManager::TrustedClient = response.Trusted;
    _onboardingTracker->TrackStep("registration.finished");
    OnRegistrationComplete.Fire(response);
    OnMainServiceConnectionChanged.Fire(true);
}

void ServerConnector::SetPlayerId(const Support::BsonObjectId& id)
{
    _playerId = id;
    FirebaseEvents::RegisterUser(id.ToString());
    // Runs after _playerId is set, so listeners of the event can ask for the new id.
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
    // The newest request of a class gets the errors of the whole class.
    const auto newest = std::ranges::find(_requests.rbegin(), _requests.rend(), frame, &Request::Frame);
    // The search runs backwards, and base() of a reverse iterator points one past its element.
    // With requests A, B, A an error for A finds index 2, base() is the end, and prev leads back
    // to index 2. If nothing is found, TakeAnswered gets the end and returns none.
    const auto refused = TakeAnswered(newest == _requests.rend() ? _requests.end() : std::prev(newest.base()));
    // A refused request without a callback falls through to the end of the method, where the error
    // closes the connection.
    if (refused && refused->OnError)
        return refused->OnError(response.Code);
    // The request was given up before.
    if (!refused && _connectionsInVain.contains(frame))
        return;
    if (BuildInfo::IsBeta && response.Code == "login.failed") {
        // Test servers are reset at times. The next connection registers a new account.
        _account.Forget();
        // The target stays, so the next frame connects again. The account is forgotten by then,
        // and StartConnecting registers instead of logging in.
        _mainServiceConnection.reset();
        return;
    }
    // HandleReceivedMessages is still in its loop and finds the closed connection afterwards.
    // ExtractErrorCode then returns this code unchanged.
    _mainServiceConnection->Close(std::make_exception_ptr(Networking::ConnectionException(response.Code)));
}

void ServerConnector::OnPlayerBanned(const Networking::PlayerBannedResponse& response)
{
    // A ban may come during play.
    _mainLoggedIn = false;
    // With one of these rights the player gets an id, the server's time and the event as after a
    // login. _mainLoggedIn stays false nevertheless, so SendMainServiceRequest keeps refusing.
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

// ---- Sending -------------------------------------------------------------------------------------------------------

bool ServerConnector::MainServiceConnected() const
{
    // The connection may have closed already while HandleReceivedMessages hasn't dealt with it
    // yet, hence the last check.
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
    // The callback runs before the call that wanted to send returns. Callers must be ready for
    // that.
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
    // Serves as the error callback of a message that may be dropped, which keeps
    // Conductor::ErrorOccurred out of it. It refers to the message and is used only during this
    // call.
    const auto logFailure = [&](const std::string& code) {
        QorLog::Info("Failed to send message: " + std::string(message.Frame()) + " error: " + code);
    };
    if (VerifyMainServiceConnected(message, canDropIfOffline ? ErrorCallback(logFailure) : nullptr))
        Send(message);
}

void ServerConnector::Send(const Networking::ClientToServerMessage& message, bool isTimed)
{
    // Noted before sending, so that the log names this message if sending it fails.
    _lastMainMessageFrame = message.Frame();
    _mainServiceConnection->Send(message, isTimed);
}

void ServerConnector::CheckPlayerName(const std::string& name,
    std::function<void(const Networking::CheckPlayerNameResponse&)> onAnswer, ErrorCallback onFailure)
{
    using Networking::CheckPlayerNameResponse;
    const GameLogic::ProfileConfiguration& profile = *_configurationManager->LogicConfiguration()->Profile;
    // Counts UTF-16 units, so a character beyond the basic plane, such as most emoji, counts as
    // two.
    const int length = Support::Utf16Length(name);
    const bool isTooShort = length < profile.MinPlayerNameLength;
    // A maximum of 0 or less means no upper limit. The refusal is built here in the shape of a
    // server's answer, and onAnswer runs before this method returns, even without a connection.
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

// ---- Awaited answers -----------------------------------------------------------------------------------------------

std::optional<ServerConnector::Request> ServerConnector::TakeAnswered(std::vector<Request>::iterator request)
{
    if (request == _requests.end())
        return std::nullopt;
    // Moved out first, because erasing destroys the element and invalidates the iterator.
    Request answered = std::move(*request);
    _requests.erase(request);
    // An answer, even an error, ends the row of failures for this class of request. The counts
    // outlive a connection, since StartConnecting leaves them alone.
    _connectionsInVain.erase(answered.Frame);
    return answered;
}

/// The server may have lost the request. The client asks again over a new connection, and gives up after some in a row.
void ServerConnector::EndOverdueWait()
{
    constexpr int PatienceMillis = 20'000;
    constexpr int MostConnectionsInVain = 3;
    if (_requests.empty() || !_mainServiceConnection)
        return;
    // While data is coming in, the awaited answer may be behind it. The waits start again for the
    // whole list, which keeps the first request the one that has waited longest, so checking the
    // front is enough.
    if (_mainServiceConnection->IsReceiving()) {
        for (Request& request : _requests)
            request.Wait = QorCore::RealTimer::Start();
    }
    if (_requests.front().Wait.ElapsedMillis() <= PatienceMillis)
        return;
    // A copy, because EndConnection empties the list and the erase below removes the original.
    const Request overdue = _requests.front();
    int& inVain = _connectionsInVain[overdue.Frame];
    // An awaited request counts 1, 2, 3 over successive connections. One that isn't awaited goes
    // straight to 3, so it is given up without a reconnect. The count stays at 3 until an answer
    // of its kind arrives; until then the next overdue request of the class is hopeless at once,
    // and OnErrorResponse uses the entry to recognise late errors.
    inVain = overdue.IsAwaited ? std::min(inVain + 1, MostConnectionsInVain) : MostConnectionsInVain;
    QorLog::Info(overdue.Frame + " was not answered in time, connections without an answer: " + std::to_string(inVain));
    const bool isHopeless = inVain == MostConnectionsInVain;
    // Three outcomes: the first and second time a new connection is tried, and DropConnection
    // tells the caller "offline". The third time a request with a callback fails alone and the
    // connection lives on. Without a callback the connection ends, reported as in vain.
    if (!isHopeless || !overdue.OnError)
        return EndConnection("network", _mainServiceConnection->State(), isHopeless);
    // Removed before the callback runs, since that may send a new request and so change the list.
    _requests.erase(_requests.begin());
    overdue.OnError("network");
}

} // namespace Client
