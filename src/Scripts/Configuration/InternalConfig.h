#pragma once

#include "Support/IndexedDictionary.h"

namespace Support {
class JsonInfo;
}

namespace Client {

DEFINE_ENUM(CharacterGender, GenderlessOrMale, Male, Female, GenderlessOrFemale);

/// Notes of translators and of the makers of offers. Nothing in the game reads them yet.
class InternalConfig {
public:
    /// By the ids of characters. Only what differs from GenderlessOrMale is kept.
    using Genders = Support::IndexedDictionary<std::string, CharacterGender>;

    Genders HeroGenders;
    Genders EnemyGenders;
    Support::IndexedDictionary<std::string, int> OfferProductIdToApprovedValue;

    CharacterGender GetHeroGender(const std::string& id) const;
    CharacterGender GetEnemyGender(const std::string& id) const;
    void SetHeroGender(const std::string& id, CharacterGender value) { SetGender(HeroGenders, id, value); }
    void SetEnemyGender(const std::string& id, CharacterGender value) { SetGender(EnemyGenders, id, value); }

    static Support::JsonInfo GetJsonInfo();

private:
    static void SetGender(Genders& genders, const std::string& id, CharacterGender value);
};

} // namespace Client
