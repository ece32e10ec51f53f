#pragma once

#include "Core/Counters/ResourceCounter.h"

namespace Client {

/// A counter in the header of a screen or dialog.
class ResourceIndicator final : public ResourceCounter {
    DESCRIBED_CLASS(ResourceIndicator, ResourceCounter);

public:
    void Prepare(const GameLogic::EntityConfigId& entity);

private:
    void ShowAmount(int amount) override;
    void ShowEnergy(const GameLogic::TimedResourceState& energy) override;

    /// Of an emblem; may be missing.
    Engine::Handle<Engine::SceneObject> _rarityStars;
};

} // namespace Client
