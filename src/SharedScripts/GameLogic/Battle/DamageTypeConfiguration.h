#pragma once

#include "GameLogic/Battle/HitMultipliers.h"
#include "GameLogic/Enums.h"
#include "Support/IndexedSet.h"

#include <array>

namespace Support {
class JsonInfo;
}

namespace GameLogic {

class CardInstance;
class LogicConfiguration;

/// What a damage type does to monsters of a damage type, in addition to the multipliers of 1.
class DamageTypeRelation {
public:
    /// Of the hit.
    DamageType Source {};
    /// Of whoever is hit.
    DamageType Target {};
    Fix DamageModifier;
    Fix PushbackModifier;

    static const JsonInfo& GetJsonInfo();
};

/// How strongly each damage type hits the others.
class DamageTypeConfiguration {
public:
    List<DamageTypeRelation> DamageTypeRelations;

    /// Lays the relations out as a matrix. Of two for the same pair the later one holds.
    void Init();

    HitMultipliers GetMultipliers(DamageType hittableDamageType, DamageType hittingDamageType) const;

    // For the card screens, ascending. The first two name the modifiers' signs the wrong way round, and their callers
    // rely on it.

    /// The types that it hurts less.
    List<DamageType> GetStrongAgainstForDamageType(DamageType damageType) const;
    /// The types that it hurts more.
    List<DamageType> GetWeakAgainstForDamageType(DamageType damageType) const;
    /// The types that hurt it less.
    List<DamageType> GetResistancesForDamageType(DamageType damageType) const;
    /// The types that hurt it more.
    List<DamageType> GetWeaknessesForDamageType(DamageType damageType) const;
    /// All lists one after the other, with what they have in common.
    List<DamageType> GetWeaknessesForDamageTypes(const IndexedSet<DamageType>& damageTypes) const;

    /// Whether a card is a tower whose weapon exploits one of the weaknesses.
    static bool IsGreatPick(const CardInstance& cardInstance, const List<DamageType>& monsterWeaknesses,
        const LogicConfiguration& logicConfiguration);

    static const JsonInfo& GetJsonInfo();

private:
    static constexpr int TypeCount = 10;

    struct Modifiers {
        Fix Damage;
        Fix Pushback;
        bool IsSet = false;
    };

    const Modifiers& CellOf(DamageType source, DamageType target) const;

    std::array<Modifiers, TypeCount * TypeCount> _matrix;
};

} // namespace GameLogic
