#pragma once

#include "Support/Enum.h"

namespace Client {

/// The tabs of all screens.
DEFINE_ENUM(TabType, None = 0, CollectionTowers = 2, CollectionMonsters = 3, CollectionSpells = 4, AllianceSearch = 7,
    AllianceCreate = 8, ShopResources = 10, ShopCardPacks = 11, CardPackOddsGuaranteed = 12, CardPackOddsRandom = 13,
    OptionsSettings = 20, OptionsSupport = 21, OptionsAbout = 22, LinkDevicesGenerate = 100, LinkDevicesInput = 101);

} // namespace Client
