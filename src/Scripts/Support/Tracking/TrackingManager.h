#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Core/Handle.h"
#include "Networking/Messages/SessionMessages.h"
#include "Networking/Messages/TrackingMessages.h"
#include "QorCore/Components/QorSingletonBehavior.h"
#include "QorCore/Preferences/CachedPref.h"

namespace Client {

class AppleTrackingHelper;
class ServerConnector;

/// Decides whether the player may be tracked, by the laws of their region, their own consents and the platform's
/// permission.
class TrackingManager final : public QorCore::QorSingletonBehavior {
    DESCRIBED_CLASS(TrackingManager, QorCore::QorSingletonBehavior);

public:
    using AppTrackingStatus = Networking::AppTrackingStatus;

    void PostAwake() override;
    void Initialize() override;

    bool CanBeTracked();
    /// The answer above, or a part of the state behind it, has changed.
    Engine::Event<> TrackingChanged;

    /// Whether the server has told which laws apply.
    bool IsReady() const { return _currentConnectionBasedConfig.has_value(); }
    // True until then.
    bool IsUnderGdpr() const { return !IsReady() || _currentConnectionBasedConfig->UnderGdpr; }
    bool IsUnderVppa() const { return !IsReady() || _currentConnectionBasedConfig->UnderVideoPrivacyProtectionAct; }

    // The player's consents. No answer counts as no.
    bool IsVppaPassed() const { return _vppaPassed.value_or(false); }
    bool IsUkAgeGatePassed() const;
    /// The player has opted out.
    bool CaliforniaConsumerPrivacyActEnforced() { return _ccpaEnforced.Value(); }

    void UpdateUkAgeGate(bool passed);
    void UpdateVideoPrivacyProtectionAct(bool passed);
    void UpdateCaliforniaConsumerPrivacyAct(bool enforced);
    /// The consents for the services have changed elsewhere.
    void UpdateConsents();
    Engine::Event<> ConsentsChanged;

    /// Calls back at once, since this platform asks no question.
    void RequestTrackingAuthorization(const std::function<void()>& onComplete);
    AppTrackingStatus AppleTrackingStatus() const { return _appleTrackingStatus; }
    bool IsAppleTrackingTransparencyStatusKnown() const
    {
        return _appleTrackingStatus != AppTrackingStatus::NotDetermined;
    }
    void AppleTrackingStatusUpdated(AppTrackingStatus status);

    /// For the log.
    std::string StateInfo();

private:
    void TakeFlagsOfLogin();
    void FireTrackingChanged(const std::string& reason);

    Engine::Handle<ServerConnector> _serverConnector;

    AppTrackingStatus _appleTrackingStatus = AppTrackingStatus::NotAvailable;
    /// Those of the latest login.
    std::optional<Networking::ConnectionBasedConfig> _currentConnectionBasedConfig;
    // For this run.
    std::optional<bool> _ukAgeGatePassed;
    std::optional<bool> _vppaPassed;
    QorCore::CachedPrefBool _ccpaEnforced {"ccpa_tracking_limited", false};
};

} // namespace Client
