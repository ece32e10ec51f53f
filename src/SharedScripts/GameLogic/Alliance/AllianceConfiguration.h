#pragma once

#include "GameLogic/LogicConfiguration.h"
#include "Support/LanguageType.h"

namespace GameLogic {

class HordeConfiguration;
class HordeLootConfiguration;
class HordeSettingsConfiguration;

/// Groups of players who chat and fight hordes together.
class AllianceConfiguration {
public:
    bool Enabled = false;
    /// A main level index.
    int LevelUnlocked = 0;
    int MaxMemberCount = 0;
    bool EditNameEnabled = false;
    int CreateCostGems = 0;
    int BanTimeAfterKickSeconds = 0;
    Ref<HordeSettingsConfiguration> HordeSettings;
    IndexedDictionary<HordeConfigId, Ref<HordeConfiguration>> Hordes;
    IndexedDictionary<int, Ref<HordeLootConfiguration>> HordeLootByTier;
    std::optional<List<LanguageType>> DisabledAllianceLanguages;

    void Init(const LogicConfiguration& logicConfig, LevelTable& allLevels);

    /// The id under which the level of a horde is known.
    static LevelConfigId MakeLevelConfigId(const HordeConfigId& id);

    static JsonInfo GetJsonInfo();
};

} // namespace GameLogic
