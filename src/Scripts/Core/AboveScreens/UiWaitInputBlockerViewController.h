/*
 * Declares the controller that joins two reasons for blocking input, the wait for the server and a
 * manual request, into the state of one blocker object.
 */
#pragma once

#include "Engine/Interface/Graphic.h"
#include "QorCore/Components/QorBehaviour.h"
#include "QorCore/UI/QorTextUI.h"

namespace Client {

class ActivityManager;
class GameProgressManager;

/// Blocks all input while the server is awaited, or when a screen asks for it.
class UiWaitInputBlockerViewController final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(UiWaitInputBlockerViewController, QorCore::QorBehaviour);

public:
    void Initialize() override;

    // The dimmer and the text appear only while isBlocked is true. An unblocking call doesn't end
    // a wait for the server.
    void SetBlockerManually(bool isBlocked, bool showDimmer, const QorCore::TextKey& text);

private:
    void OnWaitForServerInputStatusChanged(bool isWaiting);
    void Refresh();

    Engine::Handle<Engine::SceneObject> _inputBlocker;
    Engine::Handle<Engine::Graphic> _dimmer;
    Engine::Handle<QorCore::QorTextUI> _text;
    Engine::Handle<ActivityManager> _activityManager;
    Engine::Handle<GameProgressManager> _progressManager;

    bool _waitingForServer = false;
    bool _manuallyEnabled = false;
};

} // namespace Client
