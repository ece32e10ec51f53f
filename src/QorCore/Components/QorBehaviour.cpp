#include "QorCore/Components/QorBehaviour.h"

#include "Engine/Data/Describe.h"
#include "QorCore/Components/Registry.h"

namespace QorCore {

DESCRIBE_CLASS(QorBehaviour) { }

void QorBehaviour::EnsureInjection()
{
    if (_dependenciesInjected)
        return;
    // Set first: what failed once is not tried again.
    _dependenciesInjected = true;
    const std::vector<QorBehaviour*> collaborators = InjectFields();
    PostAwake();
    InitializeAfter(collaborators);
}

/// Returns those that the component waits for.
std::vector<QorBehaviour*> QorBehaviour::InjectFields()
{
    std::vector<QorBehaviour*> awaited;
    for (const Engine::Field& field : GetClass().Fields) {
        if (field.UsedFor == Engine::Field::Use::Saved)
            continue;
        const auto& type = static_cast<const Engine::ReferenceType&>(*field.Type);
        Engine::EngineObject& collaborator = Registry::Instance().Get(type);
        type.Set(field.In(static_cast<Engine::EngineObject*>(this)), &collaborator);
        const bool canWait = type.TargetClass() && type.TargetClass()->Is(QorBehaviour::Class());
        if (canWait && field.UsedFor == Engine::Field::Use::Injected)
            awaited.push_back(static_cast<QorBehaviour*>(&collaborator));
    }
    return awaited;
}

void QorBehaviour::InitializeAfter(const std::vector<QorBehaviour*>& collaborators)
{
    for (QorBehaviour* collaborator : collaborators) {
        if (collaborator->_isInitialized)
            continue;
        ++_awaitedCount;
        // A failure belongs to this component: the collaborator and the others that wait for it go on.
        collaborator->OnBehaviourInitialized.Subscribe(Engine::WhileAlive(this, [this] {
            if (--_awaitedCount == 0)
                Initialize();
        }));
    }
    if (_awaitedCount == 0)
        Initialize();
}

void QorBehaviour::Initialize()
{
    _isInitialized = true;
    OnBehaviourInitialized.Fire();
}

} // namespace QorCore
