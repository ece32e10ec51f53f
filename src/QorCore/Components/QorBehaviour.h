#pragma once

#include "Engine/Core/Component.h"
#include "Support/Event.h"

namespace QorCore {

/// The base of the client's components. It names its collaborators in its description, gets them from the registry when
/// it wakes, and is initialised after those that it waits for, in whatever order the scene wakes them:
///
///     DESCRIBE_CLASS(ActivityManager)
///     {
///         describe.Inject("progress", &ActivityManager::_progress)
///             .InjectOptional("purchases", &ActivityManager::_purchases);
///     }
///
/// What is injected as optional is there too, but not waited for; components may not wait for each other in a circle.
class QorBehaviour : public Engine::Component {
    DESCRIBED_CLASS(QorBehaviour, Engine::Component);

public:
    /// Injects before the wake does, for code that uses a new copy at once.
    void EnsureInjection();

    /// Once, right after the injection: the collaborators are there, but may not be initialised yet.
    virtual void PostAwake() { }
    /// Once, when all that it waits for are initialised. An override must call this one, which lets the components that
    /// wait for it go on: at its end, unless they may do so earlier.
    virtual void Initialize();

    bool IsInitialized() const { return _isInitialized; }
    Support::Event<> OnBehaviourInitialized;

protected:
    /// An override calls this one first.
    void OnWake() override { EnsureInjection(); }

private:
    std::vector<QorBehaviour*> InjectFields();
    void InitializeAfter(const std::vector<QorBehaviour*>& collaborators);

    bool _dependenciesInjected = false;
    bool _isInitialized = false;
    /// How many collaborators are not initialised yet.
    int _awaitedCount = 0;
};

} // namespace QorCore
