#pragma once

#include "GameLogic/Battle/DamageTypeTable.h"
#include "GameLogic/Battle/HitMultipliers.h"
#include "Support/IndexedSet.h"

namespace GameLogic {

class CardInstance;
class LogicConfiguration;

/// How hits of one damage type change against monsters of another: added to the multipliers of 1.
class DamageTypeRelation {
public:
    /// Of the hit.
    DamageType Source {};
    /// Of the monster.
    DamageType Target {};
    Fix DamageModifier;
    Fix PushbackModifier;

    static JsonInfo GetJsonInfo();
};

/// How strongly each damage type hits the others.
class DamageTypeConfiguration {
public:
    /// If a pair is listed twice, the later entry holds.
    List<DamageTypeRelation> DamageTypeRelations;

    void Init();

    HitMultipliers GetMultipliers(DamageType hittableDamageType, DamageType hittingDamageType) const
    {
        const Modifiers& modifiers = _modifiers[hittingDamageType][hittableDamageType];
        return {1 + modifiers.Damage, 1 + modifiers.Pushback};
    }

    // For the card screens, in ascending order. The names of the first two are swapped, and their callers rely on that.

    /// Types that it hurts less.
    List<DamageType> GetStrongAgainstForDamageType(DamageType damageType) const;
    /// Types that it hurts more.
    List<DamageType> GetWeakAgainstForDamageType(DamageType damageType) const;
    /// Types that hurt it less.
    List<DamageType> GetResistancesForDamageType(DamageType damageType) const;
    /// Types that hurt it more.
    List<DamageType> GetWeaknessesForDamageType(DamageType damageType) const;
    /// The weaknesses of each type in turn. Common ones are listed more than once.
    List<DamageType> GetWeaknessesForDamageTypes(const IndexedSet<DamageType>& damageTypes) const;

    /// Whether a card is a tower whose weapon hits one of the weaknesses.
    static bool IsGreatPick(const CardInstance& cardInstance, const List<DamageType>& monsterWeaknesses,
        const LogicConfiguration& logicConfiguration);

    static JsonInfo GetJsonInfo();

private:
    struct Modifiers {
        Fix Damage;
        Fix Pushback;
    };

    /// By the damage type of the hit, then by that of the monster.
    DamageTypeTable<DamageTypeTable<Modifiers>> _modifiers;
};

} // namespace GameLogic
