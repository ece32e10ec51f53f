#pragma once

#include "Engine/Core/Handle.h"
#include "Engine/Core/Routine.h"
#include "QorCore/Components/QorSingletonBehavior.h"

#include <optional>

namespace Client {

class TrackingManager;

/// Starts the analytics service and lets it collect only what the player may be asked for.
class FirebaseManager final : public QorCore::QorSingletonBehavior {
    DESCRIBED_CLASS(FirebaseManager, QorCore::QorSingletonBehavior);

public:
    /// Whether the service takes events.
    static bool Initialized();

    void PostAwake() override;
    void Initialize() override;

protected:
    void OnStart() override;

private:
    enum class InitializationState { AwaitingInitialization, Initialized, Failed, TimeOut };

    Engine::Routine StartService();
    void ApplyPrivacyState();

    static Engine::Handle<FirebaseManager> _instance;

    Engine::Handle<TrackingManager> _trackingManager;
    InitializationState _initState {};
    /// What the service was told last.
    std::optional<bool> _previousCanBeTracked;
};

} // namespace Client
