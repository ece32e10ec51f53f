/*
 * Hands out a fixed stock of indicators from the template to the entities that a header should
 * show. Configure may be called again at any time, as it hides all indicators first and then fills
 * both groups from the front.
 */
#include "Core/Counters/ResourcesContainer.h"

#include "Engine/Data/Describe.h"
#include "Support/QorLog.h"

namespace Client {

using namespace GameLogic;

DESCRIBE_CLASS(ResourcesContainer)
{
    describe.Field("left", &ResourcesContainer::_leftIndicators)
        .Field("energies", &ResourcesContainer::_energyIndicators)
        .Field("leftContainer", &ResourcesContainer::_leftContainer)
        .Field("energiesContainer", &ResourcesContainer::_energiesContainer);
}

void ResourcesContainer::SetActive(bool isActive)
{
    _leftContainer->SetActive(isActive);
    _energiesContainer->SetActive(isActive);
}

void ResourcesContainer::Configure(const Support::List<EntityConfigId>& entities)
{
    for (const Indicators* indicators : {&_energyIndicators, &_leftIndicators}) {
        for (const auto& indicator : *indicators)
            indicator->Object().SetActive(false);
    }

    const auto showNext = [](const Indicators& indicators, int& next, const EntityConfigId& entity, const char* kind) {
        // With two indicators, a third entity finds next at 2 and is only logged. The entities
        // after it still get their turn.
        if (next == indicators.Count())
            return QorLog::Error("The view header template has not enough " + std::string(kind) + " indicators for "
                + entity.ToString());
        ResourceIndicator& indicator = *indicators[next++];
        // The entity is set before the indicator is activated, so its first refresh already shows
        // the right resource.
        indicator.Prepare(entity);
        indicator.Object().SetActive(true);
    };
    // Each group counts for itself: energy, gems, energy takes the energy indicators 0 and 1 and
    // the left indicator 0.
    int nextLeft = 0, nextEnergy = 0;
    for (const EntityConfigId& entity : entities) {
        if (entity.Holds<CardConfigId>())
            QorLog::Warn("No indicator exists for " + entity.ToString());
        else if (entity.Holds<EnergyType>())
            showNext(_energyIndicators, nextEnergy, entity, "energy");
        else
            showNext(_leftIndicators, nextLeft, entity, "currency");
    }
}

} // namespace Client
