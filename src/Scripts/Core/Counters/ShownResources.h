#pragma once

#include "Engine/Core/Described.h"
#include "Generated/OneOfN/EntityConfigId.h"
#include "Support/List.h"

namespace Client {

/// The resources that the header of a screen or dialog shows.
struct ShownResources {
    DESCRIBED_RECORD(ShownResources);

    Support::List<GameLogic::EnergyType> Energies;
    Support::List<GameLogic::CurrencyType> Currencies;
    /// In place of the others, unless it is empty.
    Support::List<GameLogic::EntityConfigId> Override;

    Support::List<GameLogic::EntityConfigId> ResourceIndicators() const;
};

} // namespace Client
