#pragma once

#include "GameLogic/Battle/DamageTypeTable.h"
#include "GameLogic/Battle/HitMultipliers.h"
#include "Support/IndexedSet.h"

namespace GameLogic {

class CardInstance;
class LogicConfiguration;

/// What hits of one damage type do to monsters of another, in addition to the multipliers of 1.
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
    /// Of two for the same pair the later one holds.
    List<DamageTypeRelation> DamageTypeRelations;

    void Init();

    HitMultipliers GetMultipliers(DamageType hittableDamageType, DamageType hittingDamageType) const
    {
        const Modifiers& modifiers = _modifiers[hittingDamageType][hittableDamageType];
        return {1 + modifiers.Damage, 1 + modifiers.Pushback};
    }

    // For the card screens, ascending. The first two have their names the wrong way round, and their callers rely on
    // it.

    /// Whom it hurts less.
    List<DamageType> GetStrongAgainstForDamageType(DamageType damageType) const;
    /// Whom it hurts more.
    List<DamageType> GetWeakAgainstForDamageType(DamageType damageType) const;
    /// What hurts it less.
    List<DamageType> GetResistancesForDamageType(DamageType damageType) const;
    /// What hurts it more.
    List<DamageType> GetWeaknessesForDamageType(DamageType damageType) const;
    /// The weaknesses of each type, one after the other. What two have in common comes twice.
    List<DamageType> GetWeaknessesForDamageTypes(const IndexedSet<DamageType>& damageTypes) const;

    /// Whether a card is a tower whose weapon hits one of the weaknesses.
    static bool IsGreatPick(const CardInstance& cardInstance, const List<DamageType>& monsterWeaknesses,
        const LogicConfiguration& logicConfiguration);

    static const JsonInfo& GetJsonInfo();

private:
    struct Modifiers {
        Fix Damage;
        Fix Pushback;
    };

    /// By the damage type of the hit and then of whoever is hit.
    DamageTypeTable<DamageTypeTable<Modifiers>> _modifiers;
};

} // namespace GameLogic
