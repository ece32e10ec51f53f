#include "GameLogic/Spells/SpellConfiguration.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

const JsonInfo& SpellConfiguration::GetJsonInfo()
{
    using Spell = SpellConfiguration;
    static const JsonInfo info = Describe<Spell>("SpellConfiguration")
                                     .TypeTag<&Spell::GetSpellType>(
                                         "spellType", {{SpellType::WeaponSpell, WeaponSpellConfiguration::GetJsonInfo}})
                                     .Member("id", &Spell::Id)
                                     .Member("rarity", &Spell::Rarity)
                                     .Member("monsterDamageType", &Spell::MonsterDamageType, Optional)
                                     .Member("damageRating", &Spell::DamageRating)
                                     .Member("rangeRating", &Spell::RangeRating)
                                     .Member("speedRating", &Spell::SpeedRating)
                                     .Member("warmupTicks", &Spell::WarmupTicks, Optional);
    return info;
}

const JsonInfo& WeaponSpellConfiguration::GetJsonInfo()
{
    using Spell = WeaponSpellConfiguration;
    static const JsonInfo info = Describe<Spell, SpellConfiguration>("WeaponSpellConfiguration")
                                     .Member("weaponId", &Spell::WeaponId)
                                     .Member("totalWeapons", &Spell::TotalWeapons)
                                     .Member("spawnInterval", &Spell::SpawnInterval, Optional);
    return info;
}

} // namespace GameLogic
