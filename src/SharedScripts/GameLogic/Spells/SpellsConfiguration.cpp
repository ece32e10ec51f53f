/*
 * Describes the spell settings for JSON. The cards are keyed by their "id" member, so each id must
 * be unique, and no member here is optional.
 */
#include "GameLogic/Spells/SpellsConfiguration.h"

#include "GameLogic/Spells/SpellConfiguration.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

JsonInfo SpellsConfiguration::GetJsonInfo()
{
    return Describe<SpellsConfiguration>("SpellsConfiguration")
        .Member("enabled", &SpellsConfiguration::Enabled)
        .Member("levelUnlocked", &SpellsConfiguration::LevelUnlocked)
        .Member("cards", &SpellsConfiguration::Cards, MappedBy("id"))
        .Member("drawChance", &SpellsConfiguration::DrawChance);
}

} // namespace GameLogic
