/*
 * Turns the template's two lists, or the override set by code, into one list of entities for the
 * header.
 */
#include "Core/Counters/ShownResources.h"

#include "Engine/Data/Describe.h"

namespace Client {

DESCRIBE_RECORD(ShownResources)
{
    describe.Field("energies", &ShownResources::Energies).Field("currencies", &ShownResources::Currencies);
}

Support::List<GameLogic::EntityConfigId> ShownResources::ResourceIndicators() const
{
    if (!Override.empty())
        return Override;
    Support::List<GameLogic::EntityConfigId> all;
    // Energies come before currencies, and None entries are dropped: the energies {None} and the
    // currencies {Gems} give just gems.
    for (const GameLogic::EnergyType energy : Energies) {
        if (energy != GameLogic::EnergyType::None)
            all.Add(energy);
    }
    for (const GameLogic::CurrencyType currency : Currencies) {
        if (currency != GameLogic::CurrencyType::None)
            all.Add(currency);
    }
    return all;
}

} // namespace Client
