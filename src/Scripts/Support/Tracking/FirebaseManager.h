#pragma once

#include "Engine/Core/Handle.h"
#include "Engine/Core/Routine.h"
#include "QorCore/Components/QorSingletonBehavior.h"

#include <optional>

namespace Client {

class TrackingManager;

/// Starts the analytics service and lets it collect data only while tracking is allowed.
class FirebaseManager final : public QorCore::QorSingletonBehavior {
    DESCRIBED_CLASS(FirebaseManager, QorCore::QorSingletonBehavior);

public:
    /// Whether the service takes events.
    static bool Initialized();
    /// Whether the start has failed or takes too long.
    static bool InitTimeOutOrFailed();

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
    /// The last decision that was passed to the service.
    std::optional<bool> _previousCanBeTracked;
};

} // namespace Client
