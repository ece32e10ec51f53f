/*
 * Maps the alliance settings to JSON and enters the hordes' levels into the general level table.
 * Init needs Hordes to be filled already, as it walks them, initialises the level of each and adds
 * it to the table.
 */
#include "GameLogic/Alliance/AllianceConfiguration.h"

#include "GameLogic/Alliance/HordeConfiguration.h"
#include "GameLogic/Levels/LevelConfiguration.h"

namespace GameLogic {

JsonInfo AllianceConfiguration::GetJsonInfo()
{
    using Alliance = AllianceConfiguration;
    return Describe<Alliance>("AllianceConfiguration")
        .Member("enabled", &Alliance::Enabled)
        .Member("levelUnlocked", &Alliance::LevelUnlocked)
        .Member("maxMemberCount", &Alliance::MaxMemberCount)
        .Member("editNameEnabled", &Alliance::EditNameEnabled)
        .Member("createCostGems", &Alliance::CreateCostGems)
        .Member("banTimeAfterKickSeconds", &Alliance::BanTimeAfterKickSeconds)
        .Member("hordeSettings", &Alliance::HordeSettings)
        .Member("hordes", &Alliance::Hordes, MappedBy("id"))
        .Member("hordeLootByTier", &Alliance::HordeLootByTier, MappedBy("lootTier"))
        .Member("disabledAllianceLanguages", &Alliance::DisabledAllianceLanguages, Optional);
}

void AllianceConfiguration::Init(const LogicConfiguration& logicConfig, LevelTable& allLevels)
{
    for (const auto& [id, horde] : Hordes) {
        horde->LevelConfig->Init(logicConfig);
        allLevels.Add(MakeLevelConfigId(id), horde->LevelConfig);
    }
}

LevelConfigId AllianceConfiguration::MakeLevelConfigId(const HordeConfigId& id)
{
    // The prefix sets horde levels apart from other entries in the shared table: the horde "7"
    // gets the level id "horde_7". Lookups should build the id here as well.
    return LevelConfigId("horde_" + id.ToString());
}

} // namespace GameLogic
