#pragma once

#include "Engine/Core/SceneObject.h"
#include "QorCore/Components/QorBehaviour.h"

namespace Client {

/// Where a path enters the battlefield.
class Portal final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(Portal, QorCore::QorBehaviour);

public:
    /// When monsters come out of it.
    void TriggerPortalSpawnAnimation();

private:
    /// Begins anew whenever it is switched on.
    Engine::Handle<Engine::SceneObject> _portalSpawn;
};

} // namespace Client
