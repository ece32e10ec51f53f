#include "GameLogic/Spells/SpellsConfiguration.h"

#include "GameLogic/Spells/SpellConfiguration.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

const JsonInfo& SpellsConfiguration::GetJsonInfo()
{
    static const JsonInfo info = Describe<SpellsConfiguration>("SpellsConfiguration")
                                     .Member("enabled", &SpellsConfiguration::Enabled)
                                     .Member("levelUnlocked", &SpellsConfiguration::LevelUnlocked)
                                     .Member("cards", &SpellsConfiguration::Cards, MappedBy("id"))
                                     .Member("drawChance", &SpellsConfiguration::DrawChance);
    return info;
}

} // namespace GameLogic
