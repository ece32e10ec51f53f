#pragma once

#include "Engine/Core/Described.h"
#include "Generated/OneOfN/EntityConfigId.h"
#include "Support/List.h"

namespace Client {

/// What the counters at the head of a screen or dialog count.
struct ShownResources {
    DESCRIBED_RECORD(ShownResources);

    Support::List<GameLogic::EnergyType> Energies;
    Support::List<GameLogic::CurrencyType> Currencies;
    /// In place of the others, unless it is empty.
    Support::List<GameLogic::EntityConfigId> Override;

    Support::List<GameLogic::EntityConfigId> ResourceIndicators() const;
};

} // namespace Client
