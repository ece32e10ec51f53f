#pragma once

#include "GameLogic/Cards/CardInstance.h"
#include "GameLogic/Cards/ICardConfiguration.h"

namespace Support {
class JsonInfo;
}

namespace GameLogic {

DEFINE_ENUM(SpellType, WeaponSpell);

/// A card that the player casts on a point of the battlefield.
class SpellConfiguration : public ICardConfiguration {
public:
    SpellConfigId Id;

    // Ratings that the card shows.
    int DamageRating = 0;
    int RangeRating = 0;
    int SpeedRating = 0;

    /// Ticks between placing the spell and its effect.
    int WarmupTicks = 0;

    virtual ~SpellConfiguration() = default;
    virtual SpellType GetSpellType() const = 0;

    /// Spell cards only have level 1.
    CardDefinition ToCardDefinition() const { return {Id, 1}; }

    static JsonInfo GetJsonInfo();
};

/// A spell that drops weapons on its point, one by one.
class WeaponSpellConfiguration final : public SpellConfiguration {
public:
    WeaponConfigId WeaponId;
    int TotalWeapons = 0;
    /// Ticks between two weapons.
    int SpawnInterval = 0;

    SpellType GetSpellType() const override { return SpellType::WeaponSpell; }

    static JsonInfo GetJsonInfo();
};

} // namespace GameLogic
