/*
 * Drives the connecting screen. PrepareView sets the texts that stay fixed and hides the account
 * line; OnFrame then shows that line once there is an id and makes the connecting text pulse.
 * Refreshing and suspending the view switch the connecting text on and off.
 */
#include "CommonUI/CommonUtils.h"
#include "Core/BuildInfo.h"
#include "Core/Screens/ActivityView.h"
#include "Core/Start/ReconnectActivity.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "Engine/Interface/CanvasGroup.h"
#include "QorCore/UI/QorTextUI.h"

#include <cmath>

namespace Client {

/// Shows that the game connects, and the player's id for support.
class ReconnectViewController final : public ActivityView<ReconnectActivity> {
    DESCRIBED_CLASS(ReconnectViewController, ActivityView<ReconnectActivity>);

public:
    void PrepareView() override;
    void RefreshView() override { _connectingTextObjects->Object().SetActive(true); }
    void SuspendView() override { _connectingTextObjects->Object().SetActive(false); }

protected:
    void OnFrame() override;

private:
    Engine::Handle<QorCore::QorTextUI> _connectingText;
    Engine::Handle<QorCore::QorTextUI> _accountCode;
    Engine::Handle<QorCore::QorTextUI> _versionInfo;
    Engine::Handle<QorCore::QorTextUI> _copyrightText;
    Engine::Handle<Engine::CanvasGroup> _connectingTextObjects;
};
DESCRIBE_CLASS(ReconnectViewController)
{
    describe.Field("connecting", &ReconnectViewController::_connectingText)
        .Field("account", &ReconnectViewController::_accountCode)
        .Field("version", &ReconnectViewController::_versionInfo)
        .Field("copyright", &ReconnectViewController::_copyrightText)
        .Field("breathing", &ReconnectViewController::_connectingTextObjects);
}

void ReconnectViewController::PrepareView()
{
    // Read only here, so IsNewSession must be set before the view is prepared.
    _connectingText->SetKey(Activity().IsNewSession ? "common.connecting" : "common.reconnecting");
    _copyrightText->SetKey(CommonUtils::CopyrightText());
    // The hidden state also serves OnFrame as the mark that the id has not been shown yet.
    _accountCode->Object().SetActive(false);
    _versionInfo->SetKey({"options.version", std::string(BuildInfo::FullVersion)});
}

void ReconnectViewController::OnFrame()
{
    // A new player's id arrives while this screen is open.
    if (!_accountCode->Object().IsActive() && !Activity().GetDeviceId().empty()) {
        // Set once: the line becomes active right after, and the condition no longer holds in
        // later frames.
        _accountCode->SetKey({"options.account", Activity().GetDeviceId()});
        _accountCode->Object().SetActive(true);
    }
    // The activity pauses the game time, so the pulse uses the unscaled clock.
    const auto time = float(Engine::World::Current().Clock().UnscaledTime());
    const bool isWaiting = Activity().Status == ActivityStatus::Active;
    // The alpha moves between 0.8 and 1. At time 0 the sine is 0 and gives 0.8; at about 0.63
    // seconds it is 1 and gives 1. The absolute value halves the period to about 1.26 seconds.
    // When the activity isn't active, the text is fully opaque.
    _connectingTextObjects->SetAlpha(isWaiting ? 0.8f + std::abs(0.2f * std::sin(2.5f * time)) : 1);
}

} // namespace Client
