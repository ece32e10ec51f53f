/*
 * Builds the ids of texts for the game's rules, mostly by joining a fixed prefix with the
 * lower-case name of an enum value or with a configured id. Those names are therefore part of the
 * contract with the text tables: renaming an enum value changes the id that is looked up. Some
 * methods go further and put values into a text, convert ticks to seconds, or read the
 * configuration to choose between ids. Just the methods for errors and invalid names test whether
 * a text exists; the others return the id unchecked. No method keeps state between calls.
 */
#include "CommonUI/Texts/Language.h"

#include "Engine/Math/Approximately.h"
#include "GameLogic/Alliance/AllianceData.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/Simulation/BattleSimulation.h"
#include "GameLogic/Battle/Simulation/EntityType.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Monsters/MonsterCategory.h"
#include "GameLogic/Monsters/MonsterPropertyConfiguration.h"
#include "GameLogic/Profile/ProfileConfiguration.h"
#include "GameLogic/StatusEffects/StatusEffectConfiguration.h"
#include "GameLogic/Towers/TowerPropertyConfiguration.h"
#include "GameLogic/Weapons/DirectionalArrowLikeWeapon.h"
#include "GameLogic/Weapons/WeaponDefinition.h"
#include "Support/StringSharedUtils.h"

#include <cmath>

namespace Client {

using namespace GameLogic;

namespace {

// Words run together, unlike with ToSnakeCase: a value whose text is DamageOverTime becomes
// "damageovertime".
template <typename T> std::string Lower(const T& value)
{
    return ToLowerAscii(ToText(value));
}

/// A dot and the text, or nothing.
std::string Suffix(const std::string& text)
{
    return text.empty() ? "" : "." + text;
}

std::string StatModifierSuffix(const std::string& modifier)
{
    // A modifier that contains one of these names is cut down to it, so "sawblade_2" and
    // "sawblade_3" share the text ".sawblade". The search is case-sensitive, and the first name in
    // the list wins. Other modifiers are kept whole, and an empty one adds nothing.
    for (const char* weapon : {"directional_arrow", "sawblade"}) {
        if (modifier.find(weapon) != std::string::npos)
            return Suffix(weapon);
    }
    return Suffix(modifier);
}

/// ".big", or nothing for a value that has no name.
std::string CategorySuffix(StatType stat, float value)
{
    const StatValueCategory category = NamedStatClientConfiguration::GetCategoryForValue(stat, value);
    return category == StatValueCategory::None ? "" : Suffix(Lower(category));
}

/// In tenths, with a decimal only where there is one.
std::string TenthsText(float value)
{
    // Rounding comes before the division by 10, which leaves at most one decimal: 1.234 becomes
    // 123 and then "12.3", while 1.5 becomes 150 and then "15".
    return Support::FormatShortest(std::round(value * 100) / 10);
}

} // namespace

TextKey Language::GetEntityName(const EntityConfigId& id)
{
    // An id holds a currency, an item, a card or an energy, and Match calls the function for the
    // kind that it holds.
    return id.Match(GetCurrencyName, GetItemNameKey, GetCardNameKey, GetEnergyNameKey);
}

TextKey Language::GetEntityDescription(const EntityConfigId& id)
{
    return id.Match(GetCurrencyDescription, GetItemDescriptionKey, GetCardDescriptionKey, GetEnergyDescriptionKey);
}

std::string Language::GetCurrencyName(CurrencyType currency)
{
    return "currency." + Lower(currency);
}

std::string Language::GetCurrencyDescription(CurrencyType currency)
{
    return "currency.description." + Lower(currency);
}

std::string Language::GetItemNameKey(const ItemConfigId& id)
{
    return "items.name." + id.ToString();
}

// All items share one description. The unused parameter lets GetEntityDescription pass this
// function to Match beside the others.
std::string Language::GetItemDescriptionKey(const ItemConfigId&)
{
    return "items.description.emblems";
}

std::string Language::GetEnergyNameKey(EnergyType energy)
{
    return "resources.name." + Lower(energy);
}

std::string Language::GetEnergyDescriptionKey(EnergyType energy)
{
    return "resources.description." + Lower(energy);
}

std::string Language::GetCardNameKey(const CardConfigId& id)
{
    // Card ids are put in lower case, whereas item, quest and product ids are used exactly as
    // configured.
    return "card.name." + Lower(id);
}

std::string Language::GetCardDescriptionKey(const CardConfigId& id)
{
    return "card.description." + Lower(id);
}

std::string Language::GetRarityNameKey(RarityType rarity, bool shorter)
{
    // The ids count from 1 and the enum from 0: value 0 gives "rarity.1", or "rarity.short.1" in
    // the short form.
    return (shorter ? "rarity.short." : "rarity.") + std::to_string(int(rarity) + 1);
}

std::string Language::GetRarityWithEntityTypeNameKey(RarityType rarity, EntityType type)
{
    // The entity type comes first, in snake case, followed by the whole long rarity id, as in
    // "type.rarity.3" for the value 2.
    return StringSharedUtils::ToSnakeCase(ToText(type)) + "." + GetRarityNameKey(rarity, false);
}

std::string Language::GetShopProductNameKey(const ProductDefinitionId& id)
{
    return "shop.product.name." + id.ToString();
}

std::string Language::GetShopProductDescriptionKey(const ProductDefinitionId& id)
{
    return "shop.product.description." + id.ToString();
}

std::string Language::GetQuestNameKey(const QuestConfigId& id)
{
    return "quests.name." + id.ToString();
}

TextKey Language::GetQuestDifficulty(int levelIndex)
{
    return "quests.difficulty." + std::to_string(levelIndex);
}

TextKey Language::GetPvpTierKey(const PvpTierConfigId& id)
{
    return "pvp.tiers." + id.ToString();
}

std::string Language::GetAllianceTypeKey(AllianceType type)
{
    return "alliance.type." + Lower(type);
}

std::string Language::GetAllianceRankKey(AllianceRank rank)
{
    return "alliance.rank." + Lower(rank);
}

std::string Language::GetAllianceLanguageName(QorCore::LanguageType language)
{
    // The result is a name to show, not an id. A language missing from the list falls back to the
    // text of its enum value.
    const std::string* const name = OrderedLanguageNames().TryGetValue(language);
    return name ? *name : ToText(language);
}

TextKey Language::NameAndValue(TextKey name, std::string value)
{
    return TextKey::Format("common.name_and_value", {std::move(name), std::move(value)});
}

std::string Language::GetErrorKey(const std::string& error)
{
    // The code is put in lower case before the lookup, so "Not_Found" finds
    // "common.error.not_found". An unknown code ends at the generic message, so the player never
    // sees a bare id.
    const std::string key = "common.error." + ToLowerAscii(error);
    return HasText(key) ? key : "common.error.generic";
}

TextKey Language::GetAllianceErrorKey(const std::string& error)
{
    // Tries the alliance's own text first, with the code's case unchanged, and then the common
    // errors, which end at the generic message.
    const std::string key = "alliance.error." + error;
    return HasText(key) ? key : GetErrorKey(error);
}

TextKey Language::GetInvalidNameMessage(const std::string& error, const ProfileConfiguration& profile)
{
    const std::string message = "name_input.invalidname.message.";
    const std::string muteReason = "chat.muted.reason." + error;
    // The code may be a reason for a mute instead of a fault in the name. This is tested first,
    // because such a code has its text under the chat ids and is inserted into the
    // "renaming_disabled" message.
    if (HasText(muteReason))
        return TextKey::Format(message + "renaming_disabled", {TextKey(muteReason)});
    // This message names the minimum length, so it needs the number from the profile's
    // configuration. The remaining codes are formatted without values.
    if (error == "too_short")
        return TextKey::Format(message + error, {profile.MinPlayerNameLength});
    return TextKey::Format(message + error, {});
}

TextKey Language::GetDamageTypeTextKey(DamageType type, bool showIcon)
{
    const TextKey key = "damage_type." + Lower(type);
    // DamageType::None keeps its plain text even when an icon is wanted.
    return showIcon && type != DamageType::None ? GetTextSpriteAndText(TextSpriteTypes::FromDamageType(type), key)
                                                : key;
}

TextKey Language::GetDamageTypeIconKey(DamageType type)
{
    // The markup is finished text, so Literal keeps it from being looked up as an id.
    return Literal(GetTextSprite(TextSpriteTypes::FromDamageType(type)));
}

TextKey Language::GetDamageTypeStrengthDescription(DamageType type)
{
    return "damage_type.strength." + Lower(type);
}

TextKey Language::GetDamageTypeWeaknessDescription(DamageType type)
{
    return "damage_type.weakness." + Lower(type);
}

std::string Language::GetCardStatTitleKey(StatType stat, const std::string& modifier)
{
    return "card.stat." + Lower(stat) + StatModifierSuffix(modifier);
}

std::string Language::GetCardStatDescriptionKey(StatType stat, const std::string& modifier)
{
    return "card.stat.description." + Lower(stat) + StatModifierSuffix(modifier);
}

std::string Language::GetCombinedCardStatNameKey(StatType stat)
{
    // Equals GetCardStatTitleKey with an empty modifier, so both use the same text.
    return "card.stat." + Lower(stat);
}

std::string Language::GetCombinedCardStatTitleKey(StatType stat)
{
    return "card.stat.title." + Lower(stat);
}

std::string Language::GetCombinedStatDescriptionKey(StatType stat, const std::string& modifier)
{
    // Here the whole modifier is kept, in lower case, and not cut down to a weapon's name as in
    // the ids for single cards.
    return "card.combined_stat.description." + Lower(stat) + Suffix(ToLowerAscii(modifier));
}

TextKey Language::GetNamedStat(StatType stat, float value)
{
    const std::string category = CategorySuffix(stat, value);
    // The category already begins with its dot, so a big value ends in ".named.big". Without a
    // category the result is Empty, by which a caller can tell that it has to show the number.
    return category.empty() ? Empty : "card.stat." + Lower(stat) + ".named" + category;
}

TextKey Language::FormatStatLevelUpInfoWithCurrentAndDelta(TextKey current, TextKey levelUp, float delta)
{
    // A change too small to matter shows the current value alone, and levelUp is dropped. The
    // tolerance absorbs rounding errors of float arithmetic.
    if (Engine::Approximately(delta, 0))
        return current;
    // The sign of delta only picks the wording; the amount shown is the text in levelUp. A delta
    // of -2 picks the decrease.
    const char* const change
        = delta > 0 ? "card.stat.delta_increase_inside_description" : "card.stat.delta_decrease_inside_description";
    return TextKey::Format(
        "card.stat.current_and_delta", {std::move(current), TextKey::Format(change, {std::move(levelUp)})});
}

TextKey Language::GetFriendlyTickTime(float ticks, bool showFraction)
{
    const float seconds = ticks / BattleSimulation::TicksPerSecond;
    // The whole seconds and the rest are passed on separately: 2.5 seconds become 2 and 0.5.
    // Without the fraction the time is cut, not rounded, so 2.9 seconds show as 2.
    const float whole = std::floor(seconds);
    return GetFriendlyTime(int64_t(whole), 2, showFraction ? seconds - whole : 0);
}

TextKey Language::FormatSpeedStat(float ticks)
{
    return TextKey::Format("card.stat.speed.unit", {ticks / BattleSimulation::TicksPerSecond});
}

TextKey Language::FormatRangeStat(float range)
{
    return TextKey::Format("card.stat.range.unit", {TenthsText(range)});
}

TextKey Language::FormatMovementSpeedStat(float speed)
{
    return TextKey::Format("card.stat.movement_speed.unit", {TenthsText(speed)});
}

TextKey Language::FormatPushForceStat(float pushSpeed)
{
    return TextKey::Format("card.stat.push.unit", {TenthsText(pushSpeed)});
}

TextKey Language::FormatDamagePerSecondStat(float damage)
{
    // Damage is passed as it is, without the conversion to tenths that ranges, movement and pushes
    // go through.
    return TextKey::Format("card.stat.dot.unit", {damage});
}

TextKey Language::FormatDirectionStat(Direction direction)
{
    return "card.stat.direction.value." + Lower(direction);
}

TextKey Language::FormatBeamTypeStat(bool followTarget)
{
    return followTarget ? "card.stat.beamtype.value.tracking" : "card.stat.beamtype.value.fixed";
}

std::string Language::GetMonsterPropertySubtitle(
    const MonsterPropertyConfigId& id, const LogicConfiguration& configuration)
{
    // The cast gives null for a property that spawns nothing, which then gets the subtitle under
    // its own id.
    const auto spawning
        = GLH::Resolve(id, configuration.Battle->MonsterProperties).As<const SpawningMonsterPropertyConfiguration>();
    // The order of these tests protects the calls of First(): a phase is read only if there is
    // one, and likewise a group.
    if (spawning && !spawning->Phases.IsEmpty() && !spawning->Phases.First().Groups.IsEmpty()) {
        const MonsterConfigId& monster = spawning->Phases.First().Groups.First().MonsterId;
        // The first group of the first phase stands for the whole property. If it names no
        // monster, the id of the property is used after all.
        if (monster)
            return GetCardNameKey(monster);
    }
    return "card.monster_property." + id.ToString();
}

std::string Language::GetMonsterPropertyName(const MonsterPropertyConfigId& id, const LogicConfiguration& configuration)
{
    const auto& property = GLH::Resolve(id, configuration.Battle->MonsterProperties);
    const auto multiplier = property.As<const DamageTypeMultiplierPropertyConfiguration>();
    // Only a multiplier of exactly zero counts as immunity; one of 0.01 keeps the ordinary name.
    // The name depends on the property's type, not its id, so properties of one type share it.
    const bool isImmune = multiplier && multiplier->DamageMultiplier == Fix::Zero;
    return "card.monster_property.name." + Lower(property->GetMonsterPropertyType()) + (isImmune ? ".immunity" : "");
}

std::string Language::GetMonsterPropertyDescription(MonsterPropertyType type, const std::string& modifier)
{
    return "card.monster_property.description." + Lower(type) + Suffix(modifier);
}

std::string Language::GetMonsterCategoryName(MonsterCategory category)
{
    return "card.monster_category." + Lower(category);
}

std::string Language::GetMonsterCategoryTitle()
{
    return "card.monster_category.title";
}

std::string Language::GetMonsterCategoryDescription(MonsterCategory category)
{
    return "card.monster_category.description." + Lower(category);
}

std::string Language::GetMonsterGroupFormationTextKey(const MonsterGroupFormation& formation)
{
    return formation.Scattered ? "monster_formation.scattered" : "monster_formation.ordered";
}

std::string Language::GetTowerPropertyTitleKey(TowerPropertyType type)
{
    return "card.tower_property.title." + Lower(type);
}

std::string Language::GetTowerPropertyNameKey(const TowerPropertyConfigId& id, StatType stat, float value)
{
    // A value with a category gets its own name: the id "x" with a big value gives
    // "card.tower_property.x.big".
    return "card.tower_property." + id.ToString() + CategorySuffix(stat, value);
}

std::string Language::GetTowerPropertyDescriptionKey(TowerPropertyType type, const std::string& modifier)
{
    return "card.tower_property.description." + Lower(type) + Suffix(modifier);
}

std::string Language::GetStatusEffectNameKey(
    const StatusEffectConfiguration& statusEffect, const WeaponDefinition& weapon)
{
    // The types are listed in the order of the attributes, so an index in this list is also valid
    // in statusEffect.Attributes. The lookup of the slowing attribute below relies on that.
    List<StatusEffectAttributeType> types;
    for (const auto& attribute : statusEffect.Attributes)
        types.Add(attribute->GetStatusEffectAttributeType());
    std::string key = "card.status_effect" + StringSharedUtils::GetTextKeySuffixForValues(types);
    // Damage over time is named after the weapon's damage type. This part precedes ".stun", and
    // the text ids must have the same order.
    if (types.Contains(StatusEffectAttributeType::DamageOverTime))
        key += Suffix(Lower(weapon.DamageType()));
    const int slow = types.IndexOf(StatusEffectAttributeType::Slow);
    if (slow < 0)
        return key;
    const auto slowing = statusEffect.Attributes[slow].As<const SlowStatusEffectAttributeConfiguration>();
    // A slowdown of exactly Fix::One, the full speed, is called a stun. The weapon is passed along
    // because the percentage is worked out for it.
    return slowing->GetPercentageEffect(&weapon) == Fix::One ? key + ".stun" : key;
}

std::string Language::GetStatusEffectDescriptionKey(const std::string& modifier)
{
    // The modifier is joined without Suffix, so a caller includes the leading dot. An empty one
    // gives the general description.
    return "card.status_effect.description" + modifier;
}

} // namespace Client
