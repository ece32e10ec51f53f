#pragma once

#include "Core/Counters/ResourceIndicator.h"

namespace Client {

/// The counters in the header of a screen or dialog.
class ResourcesContainer final : public Engine::Component {
    DESCRIBED_CLASS(ResourcesContainer, Engine::Component);

public:
    /// In this order. An entity without a free counter is logged as an error; cards have no counters.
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
