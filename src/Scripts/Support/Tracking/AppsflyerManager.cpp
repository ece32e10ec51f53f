/*
 * Starts the attribution service once the conditions for tracking are met, then reports its
 * install id to the game server. Initialize starts LazyInit, which waits frame by frame, sets the
 * consent if configured, starts the service and sets _started; the id, the uninstall token and a
 * later opt-out all depend on that flag. SendIdentifier is triggered both by the end of LazyInit
 * and by a new connection to the main service, so it doesn't matter which comes first. A
 * preference written after the server's answer keeps the same id from being sent again for the
 * same player.
 */
#include "Support/Tracking/AppsflyerManager.h"

#include "Configuration/ConfigurationManager.h"
#include "Core/Connection/ServerConnector.h"
#include "Core/Progress/GameProgressManager.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "Engine/Files/PreferenceStore.h"
#include "Engine/Services/Services.h"
#include "GameLogic/LegalConfiguration.h"
#include "GameLogic/LogicConfiguration.h"
#include "Support/QorLog.h"
#include "Support/Text.h"
#include "Support/ToText.h"
#include "Support/Tracking/TrackingManager.h"

namespace Client {

using Engine::NextFrame;
using Engine::Routine;
using Engine::World;
using Networking::TrackAppsFlyerResponse;
using Support::QorLog;
using Support::ToText;

DESCRIBE_CLASS(AppsflyerManager)
{
    describe.Inject("configurationManager", &AppsflyerManager::_configurationManager)
        .Inject("gameProgressManager", &AppsflyerManager::_gameProgressManager)
        .Inject("serverConnector", &AppsflyerManager::_serverConnector)
        .Inject("trackingManager", &AppsflyerManager::_trackingManager)
        .Field("devKey", &AppsflyerManager::_devKey)
        .Field("appleAppId", &AppsflyerManager::_appleAppId);
}

static const std::string PrefsPrefixKey = "appsflyer key";

Engine::Handle<AppsflyerManager> AppsflyerManager::_instance;

void AppsflyerManager::PostAwake()
{
    // Lets the static AndroidUninstallToken reach this component.
    _instance = *this;
}

void AppsflyerManager::Initialize()
{
    QorSingletonBehavior::Initialize();
    // Without both ids nothing is subscribed and LazyInit doesn't run, so _started stays false and
    // neither a token nor an id is passed on.
    if (_devKey.empty() || _appleAppId.empty())
        return;
    // A connection made before the service has started is ignored by StartSendIdentifierRoutine;
    // LazyInit calls it again after the start.
    _serverConnector->OnMainServiceConnectionChanged.Subscribe(Engine::WhileAlive(this, [this](bool isConnected) {
        if (isConnected)
            StartSendIdentifierRoutine();
    }));
    StartRoutine(LazyInit());
}

Routine AppsflyerManager::LazyInit()
{
    QorLog::Info("AFM: LazyInit starting");
    // The opt-out below is read only after this loop, when the configuration, the tracking status
    // and the age gate are settled. An earlier read could miss it.
    while (!_gameProgressManager->IsConfigAndProgressReady()
        || !_trackingManager->IsAppleTrackingTransparencyStatusKnown() || !_trackingManager->IsUkAgeGatePassed())
        co_yield NextFrame();
    if (_trackingManager->CaliforniaConsumerPrivacyActEnforced()) {
        QorLog::Info("AFM: AppsFlyer could not be initialized because of ccpa opt-out True");
        co_return;
    }

    // The handler captures nothing of this component, so it needs no WhileAlive.
    Engine::Services::Current().Attribution->RequestAnswered.Subscribe([](int status, const std::string& error) {
        QorLog::Info(Support::Format("AFM: RequestResponse, status: {0} error: {1}", {ToText(status), error}));
    });
    QorLog::Info("AFM: Initialising AppsFlyer");
    Engine::Services::Current().Attribution->Initialize(_devKey, _appleAppId);
    // The consent has to be set before Start, so that it already applies to the first data the
    // service sends.
    if (_configurationManager->LogicConfiguration()->Legal->IsAppsFlyerCMPConsentEnabled)
        SetConsent();
    Engine::Services::Current().Attribution->Start();
    _started = true;
    _trackingManager->TrackingChanged.Subscribe(Engine::WhileAlive(this, [this] { OnTrackingChanged(); }));
    StartSendIdentifierRoutine();
}

/// Players under the GDPR have not consented to anything yet.
void AppsflyerManager::SetConsent()
{
    const Engine::AttributionConsent consent {.IsUnderGdpr = _serverConnector->ConnectionBasedConfig().UnderGdpr};
    QorLog::Info(Support::Format("AFM: Setting consent data: isUserSubjectToGDPR: {0}, hasConsentForDataUsage: {1}, "
                                 "hasConsentForDataUsage: {2}",
        {ToText(consent.IsUnderGdpr), ToText(consent.AllowsDataUsage), ToText(consent.AllowsPersonalAds)}));
    Engine::Services::Current().Attribution->SetConsent(consent);
}

void AppsflyerManager::OnTrackingChanged()
{
    // This only stops the service. LazyInit is the one place that sets _started to true, so taking
    // back the opt-out later has no effect here.
    if (_started && _trackingManager->CaliforniaConsumerPrivacyActEnforced()) {
        Engine::Services::Current().Attribution->Stop();
        _started = false;
    }
}

void AppsflyerManager::AndroidUninstallToken(const std::string& pushToken)
{
    // A token that arrives before the start, or after an opt-out, is dropped and not kept for
    // later.
    if (!_instance || !_instance->_started) {
        QorLog::Info("AFM: Appsflyer not started, ignore uninstall token registration");
        return;
    }
    QorLog::Info("AFM: Received push token, registering uninstall");
    Engine::Services::Current().Attribution->SetUninstallToken(pushToken);
}

void AppsflyerManager::StartSendIdentifierRoutine()
{
    // SendIdentifier may wait many frames for a connection. The flag keeps reconnects during that
    // time from adding routines that would send the same id.
    if (_started && !_sendRoutineActive)
        StartRoutine(SendIdentifier());
}

/// Once for each player and id.
Routine AppsflyerManager::SendIdentifier()
{
    _sendRoutineActive = true;
    while (!_serverConnector->MainServiceConnected() || _serverConnector->PlayerId().IsNone())
        co_yield NextFrame();
    // The flag covers only the wait above; the routine doesn't yield again after it.
    _sendRoutineActive = false;

    const std::string id = Engine::Services::Current().Attribution->InstallId();
    Networking::TrackAppsFlyerRequest request;
    request.AppsFlyerDeviceId = id;
    // The key names both player and installation: for player "P1" and id "abc" it is "appsflyer
    // key-P1-abc". A change of either gives a new key, and so a new request.
    request.PlayerPrefsKey
        = Support::Format("{0}-{1}-{2}", {PrefsPrefixKey, _serverConnector->PlayerId().ToString(), id});
    if (id.empty()) {
        QorLog::Info("AFM: No AppsFlyer ID to sent");
        co_return;
    }
    if (World::Current().Part<Engine::PreferenceStore>().HasKey(request.PlayerPrefsKey))
        co_return;
    QorLog::Info("AFM: Sending AppsFlyer id: " + id);
    // The key is stored only once the server has answered. After a failure it is still absent, so
    // the next connection sends the id again. Both callbacks copy the id and don't use this
    // component, so they may outlive it.
    const auto remember = [id](const TrackAppsFlyerResponse& response) {
        // The server must not be able to write other preferences.
        if (!response.PlayerPrefsKey.starts_with(PrefsPrefixKey + "-"))
            return QorLog::Warn("AFM: Unexpected key in the server's answer: " + response.PlayerPrefsKey);
        QorLog::Info("AFM: AppsFlyer ID " + id + " tracked successfully for key " + response.PlayerPrefsKey);
        World::Current().Part<Engine::PreferenceStore>().SetInt(response.PlayerPrefsKey, 1);
    };
    const auto logFailure = [id](const std::string& code) {
        QorLog::Warn("AFM: AppsFlyer ID " + id + " tracking failed, error: " + code);
    };
    _serverConnector->SendMainServiceRequest<TrackAppsFlyerResponse>(request, remember, logFailure, false);
}

} // namespace Client
