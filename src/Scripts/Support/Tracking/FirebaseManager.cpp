/*
 * Starts the analytics service and keeps its data collection in line with the tracking decision.
 * OnStart begins the start and a time limit side by side, and _initState records how that ended.
 * ApplyPrivacyState runs when the service becomes ready and at each TrackingChanged, so a decision
 * made before or after the start reaches the service.
 */
#include "Support/Tracking/FirebaseManager.h"

#include "Engine/Data/Describe.h"
#include "Engine/Services/Services.h"
#include "QorCore/Components/ComponentExtension.h"
#include "Support/QorLog.h"
#include "Support/Tracking/TrackingManager.h"

namespace Client {

using Engine::AnalyticsStatus;
using Support::QorLog;

DESCRIBE_CLASS(FirebaseManager)
{
    describe.Inject("trackingManager", &FirebaseManager::_trackingManager);
}

Engine::Handle<FirebaseManager> FirebaseManager::_instance;

bool FirebaseManager::Initialized()
{
    return _instance && _instance->_initState == InitializationState::Initialized;
}

bool FirebaseManager::InitTimeOutOrFailed()
{
    using enum InitializationState;
    // This can turn false again, since a late success replaces TimeOut with Initialized.
    return _instance && (_instance->_initState == Failed || _instance->_initState == TimeOut);
}

void FirebaseManager::PostAwake()
{
    _instance = *this;
}

void FirebaseManager::Initialize()
{
    QorSingletonBehavior::Initialize();
    _trackingManager->TrackingChanged.Subscribe(Engine::WhileAlive(this, [this] { ApplyPrivacyState(); }));
}

void FirebaseManager::OnStart()
{
    constexpr int TimeOutSeconds = 60;
    QorCore::ExecuteDelayedAction(*this, TimeOutSeconds, [this] {
        // The delayed action runs in any case, so it must not overwrite a result that is already
        // there.
        if (_initState != InitializationState::AwaitingInitialization)
            return;
        _initState = InitializationState::TimeOut;
        QorLog::Warn("Firebase initialization took over " + std::to_string(TimeOutSeconds) + " seconds!");
    });
    StartRoutine(StartService());
}

/// An answer after the time-out still counts.
Engine::Routine FirebaseManager::StartService()
{
    const auto start = Engine::Services::Current().Analytics->Start();
    co_yield start;
    // A failed start has no result to read, so it is turned into a status first.
    const AnalyticsStatus status = start->HasFailed() ? AnalyticsStatus::Failed : start->Result();
    if (status == AnalyticsStatus::Ready) {
        _initState = InitializationState::Initialized;
        QorLog::Info("Firebase initialized!");
        // Changes before this point were ignored by ApplyPrivacyState, so the current decision is
        // passed on now.
        ApplyPrivacyState();
        co_return;
    }
    _initState = InitializationState::Failed;
    if (status == AnalyticsStatus::MissingDependency)
        QorLog::Info("Firebase dependency resolution failed due to missing: " + Support::ToText(status));
    else
        QorLog::Warn("Firebase dependency resolution failed: " + Support::ToText(status));
}

void FirebaseManager::ApplyPrivacyState()
{
    if (!Initialized())
        return;
    const bool canBeTracked = _trackingManager->CanBeTracked();
    // The previous value is empty at first, so the first decision is passed on even if it is
    // false. After that, false followed by false does nothing, and false followed by true does.
    // The check for readiness must come before, or a decision would be remembered that the service
    // never got.
    if (std::exchange(_previousCanBeTracked, canBeTracked) == canBeTracked)
        return;
    QorLog::Info(canBeTracked ? "Firebase data sharing enabled" : "Firebase data sharing disabled");
    Engine::Services::Current().Analytics->SetConsent(canBeTracked);
    Engine::Services::Current().Analytics->SetCollecting(canBeTracked);
}

} // namespace Client
