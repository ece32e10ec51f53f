/*
 * Turns a monster card into a MonsterDefinition for one side, PvE or PvP, and describes the JSON
 * form of cards. The two short forms fill in fixed arguments and call ToDefinition, which works
 * out the group size and leaves the other values to the definition's constructor. Both steps go
 * through RequireDetails, so a card without details for that side can't be defined.
 */
#include "GameLogic/Monsters/MonsterConfiguration.h"

#include "GameLogic/Monsters/MonsterDefinition.h"
#include "Support/GLH.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

const MonsterDetailsConfiguration& MonsterConfiguration::RequireDetails(bool isPvp) const
{
    const Ref<MonsterDetailsConfiguration>& details = GetDetails(isPvp);
    // The message is built only on failure. The dereference below relies on the assertion not
    // returning.
    if (!details) {
        GLH::AssertWithContext(
            false, "Monster cannot be configured as its missing details for battle type. Pvp:" + ToText(isPvp));
    }
    return *details;
}

int MonsterConfiguration::GetAmount(Fix amountMultiplier, bool isPvp) const
{
    // Rounded to whole monsters: 4 times 1.4 is 5.6 and gives 6. Unlike health, the amount has no
    // minimum, so 1 times 0.3 gives 0.
    return Fix::RoundToInt(amountMultiplier * RequireDetails(isPvp).Amount);
}

Ref<MonsterDefinition> MonsterConfiguration::ToDefinition(int level, Fix amountMultiplier, Fix healthMultiplier,
    Fix speedMultiplier, Fix sizeMultiplier, bool isPvp, const LogicConfiguration& logicConfig,
    const Ref<MonsterGroupFormation>& formation) const
{
    return New<MonsterDefinition>(*this, level, GetAmount(amountMultiplier, isPvp), healthMultiplier, speedMultiplier,
        sizeMultiplier, isPvp, logicConfig, formation);
}

Ref<MonsterDefinition> MonsterConfiguration::ToPveDefinition(Fix amountMultiplier, Fix healthMultiplier,
    const LogicConfiguration& logicConfig, const Ref<MonsterGroupFormation>& formation) const
{
    return ToDefinition(1, amountMultiplier, healthMultiplier, Fix::One, Fix::One, false, logicConfig, formation);
}

Ref<MonsterDefinition> MonsterConfiguration::ToPvpDefinition(
    int level, Fix amountMultiplier, Fix healthMultiplier, const LogicConfiguration& logicConfig) const
{
    // The null formation makes the definition use the one from PvpDetails.
    return ToDefinition(level, amountMultiplier, healthMultiplier, Fix::One, Fix::One, true, logicConfig, nullptr);
}

JsonInfo MonsterDetailsConfiguration::GetJsonInfo()
{
    using Details = MonsterDetailsConfiguration;
    return Describe<Details>("MonsterDetailsConfiguration")
        .Member("health", &Details::Health)
        .Member("amount", &Details::Amount)
        .Member("formation", &Details::Formation)
        .Member("category", &Details::Category, Optional)
        .Member("properties", &Details::Properties, Optional)
        .Member("levelStatIncreases", &Details::LevelStatIncreases, Optional);
}

JsonInfo MonsterConfiguration::GetJsonInfo()
{
    using Monster = MonsterConfiguration;
    // The tag "monsterType" selects the class to create, so a new kind of monster must be added to
    // this list. Either side's details may be absent; their reference then stays null, which
    // GetDetails passes on.
    return Describe<Monster>("MonsterConfiguration")
        .TypeTag<&Monster::GetMonsterType, PathingMonsterConfiguration>("monsterType")
        .Member("id", &Monster::Id)
        .Member("rarity", &Monster::Rarity, Optional)
        .Member("monsterDamageType", &Monster::MonsterDamageType, Optional)
        .Member("pveDetails", &Monster::PveDetails, Optional)
        .Member("pvpDetails", &Monster::PvpDetails, Optional)
        .Member("canBeReceivedDate", &Monster::CanBeReceivedDate, Optional);
}

JsonInfo PathingMonsterConfiguration::GetJsonInfo()
{
    return Describe<PathingMonsterConfiguration, MonsterConfiguration>("PathingMonsterConfiguration")
        .Member("pathingSpeed", &PathingMonsterConfiguration::PathingSpeed);
}

} // namespace GameLogic
