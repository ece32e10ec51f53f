/*
 * Decides when the input blocker is active. Two independent reasons are kept as flags, the wait
 * for the server and a manual request, and Refresh combines them. The first is worked out again
 * when the waiting status or the current screen changes. The blocker itself lies over the screen
 * at once, while UiWaitInputBlocker holds its loading indicator back for a moment.
 */
#include "Core/AboveScreens/UiWaitInputBlockerViewController.h"

#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Core/Start/ReconnectActivity.h"
#include "Engine/Data/Describe.h"
#include "QorCore/Time/RealTimer.h"
#include "QorCore/UI/UiTools.h"

namespace Client {

DESCRIBE_CLASS(UiWaitInputBlockerViewController)
{
    using T = UiWaitInputBlockerViewController;
    describe.Field("blocker", &T::_inputBlocker)
        .Field("dimmer", &T::_dimmer)
        .Field("text", &T::_text)
        .Inject("activityManager", &T::_activityManager)
        .Inject("progressManager", &T::_progressManager);
}

void UiWaitInputBlockerViewController::Initialize()
{
    _progressManager->OnWaitForServerInputStatusChanged.Subscribe(
        [this](bool isWaiting) { OnWaitForServerInputStatusChanged(isWaiting); });
    // The result depends on the stack and its top, so a change of screen must recompute it. The
    // event carries no waiting status, hence the question to the progress manager.
    _activityManager->ActivityChanged.Subscribe(
        [this](const Activity&) { OnWaitForServerInputStatusChanged(!_progressManager->CanModifyProgress()); });
    QorCore::UiTools::SetAlpha(*_dimmer, 0);
    QorBehaviour::Initialize();
}

void UiWaitInputBlockerViewController::OnWaitForServerInputStatusChanged(bool isWaiting)
{
    const Activity* const top = _activityManager->Started() ? _activityManager->CurrentActivity() : nullptr;
    // The reconnect screen anywhere in the stack, or a top screen that handles the wait itself,
    // keeps the blocker away.
    _waitingForServer
        = isWaiting && !_activityManager->ExistsInStack<ReconnectActivity>() && !(top && top->HandlesServerWait());
    Refresh();
}

void UiWaitInputBlockerViewController::SetBlockerManually(bool isBlocked, bool showDimmer, const QorCore::TextKey& text)
{
    constexpr float Dimmed = 0.6f;
    _manuallyEnabled = isBlocked;
    QorCore::UiTools::SetAlpha(*_dimmer, isBlocked && showDimmer ? Dimmed : 0);
    _text->Object().SetActive(isBlocked && !text.Id.empty());
    _text->SetKey(text);
    Refresh();
}

void UiWaitInputBlockerViewController::Refresh()
{
    // Either reason is enough, so the end of one doesn't lift the block of the other.
    _inputBlocker->SetActive(_waitingForServer || _manuallyEnabled);
}

/// The visible part, which appears after a moment.
class UiWaitInputBlocker final : public Engine::Component {
    DESCRIBED_CLASS(UiWaitInputBlocker, Engine::Component);

protected:
    void OnEnable() override
    {
        _loadingIndicator->SetActive(false);
        _wait = QorCore::RealTimer::Start();
    }
    void OnFrame() override
    {
        // A wait of 150 ms shows no indicator; one of 250 ms shows it from the first frame after
        // 200 ms. OnEnable restarts the count.
        constexpr int LongWaitDurationThresholdMillis = 200;
        if (_wait.ElapsedMillis() > LongWaitDurationThresholdMillis)
            _loadingIndicator->SetActive(true);
    }

private:
    Engine::Handle<Engine::SceneObject> _loadingIndicator;
    QorCore::RealTimer _wait;
};

DESCRIBE_CLASS(UiWaitInputBlocker)
{
    describe.Field("indicator", &UiWaitInputBlocker::_loadingIndicator);
}

} // namespace Client
