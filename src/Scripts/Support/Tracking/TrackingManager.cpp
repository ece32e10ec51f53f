/*
 * Combines the server's regional flags, the player's answers and the platform's status into one
 * decision on tracking. Each source comes in through its own method, which compares the new value
 * with the held one and fires TrackingChanged on a relevant difference. The event carries no
 * value, so listeners have to ask the getters again. Until a login has delivered the flags, the
 * strictest reading applies and CanBeTracked is false.
 */
#include "Support/Tracking/TrackingManager.h"

#include "Core/Connection/ServerConnector.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "Engine/Files/PreferenceStore.h"
#include "Support/DeviceInfo.h"
#include "Support/QorLog.h"
#include "Support/Text.h"
#include "Support/ToText.h"
#include "Support/Tracking/AppleTrackingHelper.h"

namespace Client {

using Support::QorLog;
using Support::ToText;

DESCRIBE_CLASS(TrackingManager)
{
    describe.InjectOptional("serverConnector", &TrackingManager::_serverConnector);
}

void TrackingManager::PostAwake()
{
    QorLog::Info("TM: PostAwake " + StateInfo());
    Object().Add<AppleTrackingHelper>();
    FireTrackingChanged("awake");
}

void TrackingManager::Initialize()
{
    QorSingletonBehavior::Initialize();
    QorLog::Info("TM: All dependencies initialized, IDFV: " + DeviceInfo::UniqueId() + " " + StateInfo());
    // Covers logins that come later, while the direct call below covers a connection that already
    // exists. The bool is ignored because TakeFlagsOfLogin asks the connector itself.
    _serverConnector->OnMainServiceConnectionChanged.Subscribe(
        Engine::WhileAlive(this, [this](bool) { TakeFlagsOfLogin(); }));
    TakeFlagsOfLogin();
}

/// Banned players are connected but not logged in, and then the flags are unknown.
void TrackingManager::TakeFlagsOfLogin()
{
    // A lost connection ends here too, so the flags of the last login stay in force and IsReady
    // does not fall back to false.
    if (!_serverConnector->MainServiceConnected())
        return;
    const Networking::ConnectionBasedConfig& next = _serverConnector->ConnectionBasedConfig();
    // The new flags are stored before anything fires, so listeners that call CanBeTracked already
    // get the new answer.
    const auto held = std::exchange(_currentConnectionBasedConfig, next);
    // The first flags fire even if all are false, since IsReady changes with them. A changed
    // California flag counts only while the player has opted out.
    if (!held || held->UnderGdpr != next.UnderGdpr
        || held->UnderVideoPrivacyProtectionAct != next.UnderVideoPrivacyProtectionAct
        || (CaliforniaConsumerPrivacyActEnforced()
            && held->UnderCaliforniaConsumerPrivacyAct != next.UnderCaliforniaConsumerPrivacyAct))
        FireTrackingChanged("connection based config");
}

void TrackingManager::FireTrackingChanged(const std::string& reason)
{
    QorLog::Info("TM: Tracking changed, reason: '" + reason + "' " + StateInfo());
    TrackingChanged.Fire();
}

// ---- State ---------------------------------------------------------------------------------------------------------

bool TrackingManager::CanBeTracked()
{
    // NotAvailable counts as permission and is also the initial value, so the platform blocks
    // nothing until another status is reported. NotDetermined blocks.
    const bool isAllowedByPlatform = _appleTrackingStatus == AppTrackingStatus::Authorized
        || _appleTrackingStatus == AppTrackingStatus::NotAvailable;
    // Consent to the video act is needed only where that act applies. An unanswered question there
    // gives false, and UpdateVideoPrivacyProtectionAct(true) turns it to true if the other
    // conditions hold.
    return IsReady() && isAllowedByPlatform && !CaliforniaConsumerPrivacyActEnforced()
        && (!IsUnderVppa() || IsVppaPassed());
}

bool TrackingManager::IsUkAgeGatePassed() const
{
    // Without flags the gate is taken to apply. The order matters: IsReady guards the access to
    // the optional.
    const bool isAsked = !IsReady() || _currentConnectionBasedConfig->UnderUkAgeGate;
    return !isAsked || _ukAgeGatePassed.value_or(false);
}

std::string TrackingManager::StateInfo()
{
    return Support::Format("TrackingState[ready: {0}, CanBeTracked: {1}, att: {2}, attKnown: {3}, ",
               {ToText(IsReady()), ToText(CanBeTracked()), ToText(_appleTrackingStatus),
                   ToText(IsAppleTrackingTransparencyStatusKnown())})
        + Support::Format("underGDPR: {0}, ukAgeGatePassed: {1}, ccpaEnforced: {2}\n{3}]",
            {ToText(IsUnderGdpr()), ToText(IsUkAgeGatePassed()), ToText(CaliforniaConsumerPrivacyActEnforced()),
                ToText(_currentConnectionBasedConfig)});
}

// ---- The player's consents -----------------------------------------------------------------------------------------

void TrackingManager::UpdateUkAgeGate(bool passed)
{
    // Logs the state before the change; FireTrackingChanged logs the one after it.
    QorLog::Info(Support::Format("TM: UpdateUkAgeGate {0} {1}", {ToText(passed), StateInfo()}));
    // The old value is an optional, and an empty one differs from both true and false. A first
    // answer of "no" therefore fires as well, although IsUkAgeGatePassed may return the same as
    // before.
    if (std::exchange(_ukAgeGatePassed, passed) != passed)
        FireTrackingChanged("ukAgeGate");
}

void TrackingManager::UpdateVideoPrivacyProtectionAct(bool passed)
{
    QorLog::Info(Support::Format("TM: UpdateVideoPrivacyProtectionAct {0} {1}", {ToText(passed), StateInfo()}));
    if (std::exchange(_vppaPassed, passed) != passed)
        FireTrackingChanged("vppa");
}

void TrackingManager::UpdateCaliforniaConsumerPrivacyAct(bool enforced)
{
    // This choice is stored across runs and starts as false, so unlike the two consents above it
    // has no unanswered state, and a first call with false changes nothing.
    const bool wasEnforced = CaliforniaConsumerPrivacyActEnforced();
    QorLog::Info(Support::Format("TM: UpdateCalifornia consumer privacy act old: {0} new: {1} {2}",
        {ToText(wasEnforced), ToText(enforced), StateInfo()}));
    if (wasEnforced == enforced)
        return;
    _ccpaEnforced.SetValue(enforced);
    FireTrackingChanged("ccpa");
}

void TrackingManager::UpdateConsents()
{
    QorLog::Info("TM: Consents changed " + StateInfo());
    ConsentsChanged.Fire();
}

// ---- The platform's permission -------------------------------------------------------------------------------------

void TrackingManager::RequestTrackingAuthorization(const std::function<void()>& onComplete)
{
    QorLog::Info("TM: Requesting apple tracking transparency authorization " + StateInfo());
    onComplete();
}

void TrackingManager::AppleTrackingStatusUpdated(AppTrackingStatus status)
{
    constexpr const char* TrackingReportedKey = "tracking_reported_key";
    QorLog::Info(Support::Format("TM: Apple tracking transparency updated: {0} {1}", {ToText(status), StateInfo()}));
    auto& preferences = Engine::World::Current().Part<Engine::PreferenceStore>();
    const bool isNew = status != _appleTrackingStatus;
    // An unchanged status is sent only until the stored mark is 1. The held status starts as
    // NotAvailable in each run, so Authorized counts as new and is sent again after every start,
    // while NotAvailable is not repeated.
    if (isNew || preferences.GetInt(TrackingReportedKey) == 0) {
        Networking::TrackAppTrackingTransparencyRequest request;
        request.Status = status;
        _serverConnector->SendMainServiceMessage(request, true);
        preferences.SetInt(TrackingReportedKey, 1);
    }
    // The status may have been sent just now, but listeners are told only of a real change.
    if (!isNew)
        return;
    _appleTrackingStatus = status;
    FireTrackingChanged("att changed");
}

} // namespace Client
