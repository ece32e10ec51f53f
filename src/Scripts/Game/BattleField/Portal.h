#pragma once

#include "Engine/Core/SceneObject.h"
#include "QorCore/Components/QorBehaviour.h"

namespace Client {

/// Where a path enters the battlefield.
class Portal final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(Portal, QorCore::QorBehaviour);

public:
    /// Called when monsters enter here.
    void TriggerPortalSpawnAnimation();

private:
    /// Restarts whenever it is activated.
    Engine::Handle<Engine::SceneObject> _portalSpawn;
};

} // namespace Client
