/*
 * Answers how likely a given jump of the lightning is and maps the JSON keys to the
 * configuration's fields.
 */
#include "GameLogic/Weapons/LightningLikeWeapon.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

Fix LightningLikeWeaponDefinition::GetJumpChance(int jump) const
{
    // Jumps count from 0, and those past the end use the last entry: with 3 chances, jump 5 reads
    // index 2. The list needs at least one entry, as the index would be -1 otherwise. The increase
    // is added to whichever entry was picked.
    return Config.JumpChances[std::min(Config.JumpChances.Count() - 1, jump)] + _jumpChanceIncrease;
}

JsonInfo LightningLikeWeaponConfiguration::GetJsonInfo()
{
    using Weapon = LightningLikeWeaponConfiguration;
    return Describe<Weapon, AbstractCheckTargetInRangeWeaponConfiguration>("LightningLikeWeaponConfiguration")
        .Member("jumpChances", &Weapon::JumpChances)
        .Member("jumpDelayTicks", &Weapon::JumpDelayTicks)
        .Member("damage", &Weapon::Damage)
        .Member("criticalHitDamage", &Weapon::CriticalHitDamage)
        .Member("criticalHitChance", &Weapon::CriticalHitChance)
        .Member("jumpRange", &Weapon::JumpRange)
        .Member("statusEffectId", &Weapon::StatusEffectId, Optional)
        .Member("pushSpeed", &Weapon::PushSpeed, Optional);
}

} // namespace GameLogic
