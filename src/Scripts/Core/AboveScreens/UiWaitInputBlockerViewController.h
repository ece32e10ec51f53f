#pragma once

#include "Engine/Interface/Graphic.h"
#include "QorCore/Components/QorBehaviour.h"
#include "QorCore/Time/RealTimer.h"
#include "QorCore/UI/QorTextUI.h"

namespace Client {

class ActivityManager;
class GameProgressManager;
class ServerConnector;

/// Keeps the player from touching anything while the server decides, or whenever a screen asks for it.
class UiWaitInputBlockerViewController final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(UiWaitInputBlockerViewController, QorCore::QorBehaviour);

public:
    void Initialize() override;

    /// An empty text shows none.
    void SetBlockerManually(bool isBlocked, bool showDimmer, const QorCore::TextKey& text);

protected:
    void OnFrame() override;

private:
    void OnWaitForServerInputStatusChanged(bool isWaiting);
    void Refresh();

    Engine::Handle<Engine::SceneObject> _inputBlocker;
    Engine::Handle<Engine::Graphic> _dimmer;
    Engine::Handle<QorCore::QorTextUI> _text;
    Engine::Handle<ActivityManager> _activityManager;
    Engine::Handle<GameProgressManager> _progressManager;
    Engine::Handle<ServerConnector> _serverConnector;

    bool _waitingForServer = false;
    bool _manuallyEnabled = false;
    /// Since the server last owed nothing.
    QorCore::RealTimer _wait;
};

} // namespace Client
