#pragma once

#include "Engine/Core/Asset.h"
#include "GameLogic/Enums.h"
#include "Support/IndexedDictionary.h"

namespace Client {

DEFINE_ENUM(StatValueCategory, VerySmall, Small, Medium, Big, VeryBig, SuperBig, UltraBig, None);

/// Which values of a card's stats are shown as words, from "Configuration/NamedValueCardStatsConfiguration".
class NamedStatClientConfiguration final : public Engine::DataAsset {
    DESCRIBED_CLASS(NamedStatClientConfiguration, Engine::DataAsset);

public:
    /// None for a stat that is shown as a number.
    static StatValueCategory GetCategoryForValue(GameLogic::StatType stat, float value);

private:
    /// For each named stat, the value with which each category begins.
    Support::IndexedDictionary<GameLogic::StatType, Support::IndexedDictionary<StatValueCategory, float>> _lowerLimits;
};

} // namespace Client
