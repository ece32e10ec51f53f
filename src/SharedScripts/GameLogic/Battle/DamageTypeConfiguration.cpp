/*
 * Turns the configured list of damage relations into a lookup table and answers questions about it
 * for hits and card screens. Init fills the table by source and then target, and the list queries
 * read one row or one column of it through a shared sign filter. They therefore depend on Init
 * having run after the relations were loaded or changed. IsGreatPick stands apart: it compares a
 * tower's damage type with weaknesses that the caller has already collected.
 */
#include "GameLogic/Battle/DamageTypeConfiguration.h"

#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Cards/CardInstance.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Towers/TowerConfiguration.h"
#include "Support/Json/JsonInfo.h"
#include "Support/QorLog.h"

namespace GameLogic {

namespace {

/// The damage types whose modifier has the sign.
template <typename Function> List<DamageType> TypesWithSign(int sign, Function modifierOf)
{
    // A modifier is an offset from 1, so its sign tells the direction: -0.25 gives a multiplier of
    // 0.75 and passes for sign -1, while 0.25 passes for sign 1. A pair with modifier 0 appears in
    // neither kind of list.
    List<DamageType> types;
    for (const EnumInfo::Member& member : EnumInfoOf(DamageType()).Members()) {
        const DamageType type = DamageType(member.Value);
        if (Fix::Sign(modifierOf(type)) == sign)
            types.Add(type);
    }
    return types;
}

} // namespace

void DamageTypeConfiguration::Init()
{
    // Clearing first keeps pairs from an earlier Init from surviving when they are no longer
    // listed.
    _modifiers = {};
    // Tracked apart from the modifiers, because a listed pair may have modifiers of zero and would
    // look like one never set.
    DamageTypeTable<DamageTypeTable<bool>> isSet;
    for (const DamageTypeRelation& relation : DamageTypeRelations) {
        bool& isPairSet = isSet[relation.Source][relation.Target];
        if (isPairSet) {
            QorLog::Warn("Multiple damage relations added for damage types " + ToText(relation.Source) + " and "
                + ToText(relation.Target));
        }
        isPairSet = true;
        _modifiers[relation.Source][relation.Target] = {relation.DamageModifier, relation.PushbackModifier};
    }
}

List<DamageType> DamageTypeConfiguration::GetStrongAgainstForDamageType(DamageType damageType) const
{
    // The hit's type is fixed here and the monster's type varies; the resistance and weakness
    // queries below swap the two indexes.
    return TypesWithSign(-1, [&](DamageType target) { return _modifiers[damageType][target].Damage; });
}

List<DamageType> DamageTypeConfiguration::GetWeakAgainstForDamageType(DamageType damageType) const
{
    return TypesWithSign(1, [&](DamageType target) { return _modifiers[damageType][target].Damage; });
}

List<DamageType> DamageTypeConfiguration::GetResistancesForDamageType(DamageType damageType) const
{
    return TypesWithSign(-1, [&](DamageType source) { return _modifiers[source][damageType].Damage; });
}

List<DamageType> DamageTypeConfiguration::GetWeaknessesForDamageType(DamageType damageType) const
{
    return TypesWithSign(1, [&](DamageType source) { return _modifiers[source][damageType].Damage; });
}

List<DamageType> DamageTypeConfiguration::GetWeaknessesForDamageTypes(const IndexedSet<DamageType>& damageTypes) const
{
    List<DamageType> weaknesses;
    for (const DamageType damageType : damageTypes)
        weaknesses.AddRange(GetWeaknessesForDamageType(damageType));
    return weaknesses;
}

bool DamageTypeConfiguration::IsGreatPick(const CardInstance& cardInstance, const List<DamageType>& monsterWeaknesses,
    const LogicConfiguration& logicConfiguration)
{
    const TowerConfigId& towerId = cardInstance.Definition.ConfigId.AsTowerConfigId();
    // The tower id is tested before the lookup below, since a card that is no tower has none to
    // look up.
    if (monsterWeaknesses.IsEmpty() || !towerId)
        return false;
    return monsterWeaknesses.Contains(logicConfiguration.Battle->GetTowerConfiguration(towerId)->MonsterDamageType);
}

JsonInfo DamageTypeRelation::GetJsonInfo()
{
    using Relation = DamageTypeRelation;
    return Describe<Relation>("DamageTypeRelation")
        .Member("source", &Relation::Source)
        .Member("target", &Relation::Target)
        .Member("damageModifier", &Relation::DamageModifier)
        .Member("pushbackModifier", &Relation::PushbackModifier, Optional);
}

JsonInfo DamageTypeConfiguration::GetJsonInfo()
{
    // Only the list is described, not the table built from it, so loading must be followed by
    // Init.
    return Describe<DamageTypeConfiguration>("DamageTypeConfiguration")
        .Member("damageTypeRelations", &DamageTypeConfiguration::DamageTypeRelations);
}

} // namespace GameLogic
