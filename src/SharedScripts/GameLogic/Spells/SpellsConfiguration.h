#pragma once

#include "GameLogic/Ids.h"
#include "Support/Fix.h"
#include "Support/IndexedDictionary.h"

namespace GameLogic {

class SpellConfiguration;

/// The spell cards, and the chance of one in a hand.
class SpellsConfiguration {
public:
    bool Enabled = false;
    /// Main level index.
    int LevelUnlocked = 0;
    IndexedDictionary<SpellConfigId, Ref<SpellConfiguration>> Cards;
    Fix DrawChance;

    static JsonInfo GetJsonInfo();
};

} // namespace GameLogic
