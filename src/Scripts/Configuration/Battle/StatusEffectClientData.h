#pragma once

#include "Configuration/ClientData.h"
#include "Engine/Core/SceneObject.h"

namespace Client {

/// What a monster looks like under a status effect.
class StatusEffectClientData final : public ClientData {
    DESCRIBED_CLASS(StatusEffectClientData, ClientData);

public:
    /// Is shown on the monster as long as the effect lasts.
    Engine::SceneObject& GetTemplate() const;

private:
    void UseStandIns(const BattleClientConfiguration& configuration) override;

    Engine::Handle<Engine::SceneObject> _template;
};

} // namespace Client
