/*
 * Describes spell cards for JSON. The shared description holds the "spellType" tag, which stands
 * for the concrete class, and the weapon spell builds its own description on top of it.
 */
#include "GameLogic/Spells/SpellConfiguration.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

JsonInfo SpellConfiguration::GetJsonInfo()
{
    using Spell = SpellConfiguration;
    // A new kind of spell must be listed in this tag beside WeaponSpellConfiguration, and its
    // GetSpellType value identifies it.
    return Describe<Spell>("SpellConfiguration")
        .TypeTag<&Spell::GetSpellType, WeaponSpellConfiguration>("spellType")
        .Member("id", &Spell::Id)
        .Member("rarity", &Spell::Rarity)
        .Member("monsterDamageType", &Spell::MonsterDamageType, Optional)
        .Member("damageRating", &Spell::DamageRating)
        .Member("rangeRating", &Spell::RangeRating)
        .Member("speedRating", &Spell::SpeedRating)
        .Member("warmupTicks", &Spell::WarmupTicks, Optional);
}

JsonInfo WeaponSpellConfiguration::GetJsonInfo()
{
    using Spell = WeaponSpellConfiguration;
    // Naming SpellConfiguration as the base brings in the shared members, so only the additional
    // ones follow.
    return Describe<Spell, SpellConfiguration>("WeaponSpellConfiguration")
        .Member("weaponId", &Spell::WeaponId)
        .Member("totalWeapons", &Spell::TotalWeapons)
        .Member("spawnInterval", &Spell::SpawnInterval, Optional);
}

} // namespace GameLogic
