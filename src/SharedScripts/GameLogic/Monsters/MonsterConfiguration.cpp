#include "GameLogic/Monsters/MonsterConfiguration.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

const JsonInfo& MonsterDetailsConfiguration::GetJsonInfo()
{
    using Details = MonsterDetailsConfiguration;
    static const JsonInfo info = Describe<Details>("MonsterDetailsConfiguration")
                                     .Member("health", &Details::Health)
                                     .Member("amount", &Details::Amount)
                                     .Member("formation", &Details::Formation)
                                     .Member("category", &Details::Category, Optional)
                                     .Member("properties", &Details::Properties, Optional)
                                     .Member("levelStatIncreases", &Details::LevelStatIncreases, Optional);
    return info;
}

const JsonInfo& MonsterConfiguration::GetJsonInfo()
{
    using Monster = MonsterConfiguration;
    static const JsonInfo info = Describe<Monster>("MonsterConfiguration")
                                     .TypeTag<&Monster::GetMonsterType>("monsterType",
                                         {{MonsterType::Pathing, PathingMonsterConfiguration::GetJsonInfo}})
                                     .Member("id", &Monster::Id)
                                     .Member("rarity", &Monster::Rarity, Optional)
                                     .Member("monsterDamageType", &Monster::MonsterDamageType, Optional)
                                     .Member("pveDetails", &Monster::PveDetails, Optional)
                                     .Member("pvpDetails", &Monster::PvpDetails, Optional)
                                     .Member("canBeReceivedDate", &Monster::CanBeReceivedDate, Optional);
    return info;
}

const JsonInfo& PathingMonsterConfiguration::GetJsonInfo()
{
    static const JsonInfo info
        = Describe<PathingMonsterConfiguration, MonsterConfiguration>("PathingMonsterConfiguration")
              .Member("pathingSpeed", &PathingMonsterConfiguration::PathingSpeed);
    return info;
}

} // namespace GameLogic
