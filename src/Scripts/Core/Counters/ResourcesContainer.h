#pragma once

#include "Core/Counters/ResourceIndicator.h"

namespace Client {

/// The counters in the head of a screen or dialog, which shows what is of use there.
class ResourcesContainer final : public Engine::Component {
    DESCRIBED_CLASS(ResourcesContainer, Engine::Component);

public:
    /// In this order. What has no counter left is an error in the log, and cards have none.
    void Configure(const Support::List<GameLogic::EntityConfigId>& entities);
    void SetActive(bool isActive);

private:
    using Indicators = Support::List<Engine::Handle<ResourceIndicator>>;

    /// For currencies and items.
    Indicators _leftIndicators;
    Indicators _energyIndicators;
    Engine::Handle<Engine::SceneObject> _leftContainer;
    Engine::Handle<Engine::SceneObject> _energiesContainer;
};

} // namespace Client
