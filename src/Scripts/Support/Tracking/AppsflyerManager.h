#pragma once

#include "Engine/Core/Handle.h"
#include "Engine/Core/Routine.h"
#include "QorCore/Components/QorSingletonBehavior.h"

namespace Client {

class ConfigurationManager;
class GameProgressManager;
class ServerConnector;
class TrackingManager;

/// Starts the attribution service, which finds out which advertisement led to an installation, as soon as tracking is
/// allowed, and tells the game server the service's id of this installation.
class AppsflyerManager final : public QorCore::QorSingletonBehavior {
    DESCRIBED_CLASS(AppsflyerManager, QorCore::QorSingletonBehavior);

public:
    void PostAwake() override;
    void Initialize() override;

    /// Lets the service notice when the game is removed.
    static void AndroidUninstallToken(const std::string& pushToken);
    void StartSendIdentifierRoutine();

private:
    Engine::Routine LazyInit();
    Engine::Routine SendIdentifier();
    void SetConsent();
    void OnTrackingChanged();

    static Engine::Handle<AppsflyerManager> _instance;

    Engine::Handle<ConfigurationManager> _configurationManager;
    Engine::Handle<GameProgressManager> _gameProgressManager;
    Engine::Handle<ServerConnector> _serverConnector;
    Engine::Handle<TrackingManager> _trackingManager;

    // The game's ids at the service. Without either of them it stays off.
    std::string _devKey;
    std::string _appleAppId;

    bool _started = false;
    bool _sendRoutineActive = false;
};

} // namespace Client
