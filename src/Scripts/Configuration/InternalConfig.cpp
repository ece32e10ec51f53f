/*
 * Maps the gender tables and the approved offer values to JSON members, and reads and changes
 * genders by character id.
 */
#include "Configuration/InternalConfig.h"

#include "Support/GLH.h"
#include "Support/Json/JsonInfo.h"

namespace Client {

using Support::GLH;

Support::JsonInfo InternalConfig::GetJsonInfo()
{
    using T = InternalConfig;
    return Support::Describe<T>("InternalConfig")
        .Member("heroGenders", &T::HeroGenders)
        .Member("enemyGenders", &T::EnemyGenders)
        .Member("offerProductIdToApprovedValue", &T::OfferProductIdToApprovedValue);
}

CharacterGender InternalConfig::GetHeroGender(const std::string& id) const
{
    return GLH::Lookup(id, HeroGenders);
}

CharacterGender InternalConfig::GetEnemyGender(const std::string& id) const
{
    return GLH::Lookup(id, EnemyGenders);
}

void InternalConfig::SetGender(Genders& genders, const std::string& id, CharacterGender value)
{
    // The default is kept as a missing entry, so setting Female and then GenderlessOrMale leaves
    // nothing behind for that id.
    if (value == CharacterGender::GenderlessOrMale)
        genders.Remove(id);
    else
        genders.Set(id, value);
}

} // namespace Client
