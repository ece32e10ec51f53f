#include "GameLogic/Levels/LevelConfiguration.h"

#include "GameLogic/Levels/MonsterWaveConfiguration.h"
#include "GameLogic/Rewards/RewardConfiguration.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

const JsonInfo& LevelConfiguration::GetJsonInfo()
{
    using Level = LevelConfiguration;
    static const JsonInfo info = Describe<Level>("LevelConfiguration")
                                     .Member("id", &Level::Id)
                                     .Member("battlefieldId", &Level::BattlefieldId)
                                     .Member("waves", &Level::Waves)
                                     .Member("type", &Level::Type)
                                     .Member("theme", &Level::Theme)
                                     .Member("monsterHealthMultiplier", &Level::MonsterHealthMultiplier)
                                     .Member("monsterAmountMultiplier", &Level::MonsterAmountMultiplier)
                                     .Member("energyCost", &Level::EnergyCost, Optional)
                                     .Member("dangerAreaId", &Level::DangerAreaId, Optional);
    return info;
}

const JsonInfo& FixedRewardLevelConfiguration::GetJsonInfo()
{
    static const JsonInfo info
        = Describe<FixedRewardLevelConfiguration, LevelConfiguration>("FixedRewardLevelConfiguration")
              .Member("fixedRewards", &FixedRewardLevelConfiguration::FixedRewards, Optional);
    return info;
}

const JsonInfo& MixedRewardLevelConfiguration::GetJsonInfo()
{
    static const JsonInfo info
        = Describe<MixedRewardLevelConfiguration, LevelConfiguration>("MixedRewardLevelConfiguration")
              .Member("rewards", &MixedRewardLevelConfiguration::Rewards, Optional);
    return info;
}

} // namespace GameLogic
