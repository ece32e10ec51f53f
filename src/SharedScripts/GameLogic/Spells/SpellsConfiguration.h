#pragma once

#include "GameLogic/Ids.h"
#include "Support/Fix.h"
#include "Support/IndexedDictionary.h"

namespace GameLogic {

class SpellConfiguration;

/// The spell cards and how often they turn up in the hand.
class SpellsConfiguration {
public:
    bool Enabled = false;
    /// Main level index.
    int LevelUnlocked = 0;
    IndexedDictionary<SpellConfigId, Ref<SpellConfiguration>> Cards;
    Fix DrawChance;

    static const JsonInfo& GetJsonInfo();
};

} // namespace GameLogic
