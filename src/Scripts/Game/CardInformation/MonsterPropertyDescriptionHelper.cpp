/*
 * Turns one property of a monster into a text that explains it. The dynamic type of the property
 * selects a branch in Describe, which returns a modifier that chooses among the variants of a text
 * and the arguments for its placeholders. GetDescription joins the property type and the modifier
 * into a text id and lets Explain fill in the arguments. Nothing is stored between calls.
 */
#include "MonsterPropertyDescriptionHelper.h"

#include "CardStats.h"
#include "CommonUI/Texts/Language.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Monsters/MonsterPropertyConfiguration.h"

#include <cmath>

namespace Client {

using namespace GameLogic;

namespace {

/// Which text it is, and what is filled in.
struct MonsterPropertyDescriptor {
    // Empty when the branch does not distinguish variants of its text.
    std::string Modifier;
    // The names must match the placeholders in the text, since a placeholder without an argument
    // stays empty.
    TextArguments Arguments;
};

/// By how much it differs from 1.
TextKey Percentage(float multiplier)
{
    // The sign is lost: 0.75 and 1.25 both give 0.25. The chosen text therefore has to say in
    // which direction the value differs.
    return Language::Literal(Language::FormattedPercentage(std::fabs(1 - multiplier)));
}

std::string IncreaseOrDecrease(Fix multiplier)
{
    // A multiplier of exactly 1 counts as a decrease, with a difference of 0.
    return multiplier > Fix::One ? "increase" : "decrease";
}

TextKey Seconds(int ticks)
{
    return Language::GetFriendlyTickTime(float(ticks), true);
}

TextKey Distance(Fix distance)
{
    return Language::FormatRangeStat(distance.Float());
}

/// Compared to the usual mass of its category; 1 when that is 0.
float RelativeMass(
    const MassMonsterPropertyConfiguration& heavy, MonsterCategory category, const LogicConfiguration& rules)
{
    // The category supplies the reference, so the same property can yield different numbers for
    // monsters of different categories.
    const float usual = GLH::Resolve(category, rules.Battle->MonsterCategoryConfigurations)->Mass.Float();
    // A mass of 150 where 100 is usual gives 1.5, which Percentage turns into a difference of 0.5.
    // The fallback of 1 avoids a division by zero and reads as no difference.
    return usual == 0 ? 1 : heavy.Mass.Float() / usual;
}

// The first branch that matches wins. If one property class derived from another, the derived one
// would have to be tested first, because the cast to its base succeeds as well.
MonsterPropertyDescriptor Describe(
    const MonsterPropertyConfiguration& property, MonsterCategory category, const LogicConfiguration& rules)
{
    // T is deduced from the pointer that each condition declares, so the class is named just once
    // per branch. The cast yields null for another type, which makes the condition false.
    const auto is = [&]<typename T>(const T*& found) { return (found = dynamic_cast<const T*>(&property)); };
    if (const SpeedMultiplierMonsterPropertyConfiguration * fast; is(fast))
        return {IncreaseOrDecrease(fast->SpeedMultiplier), {{"speed", Percentage(fast->SpeedMultiplier.Float())}}};
    if (const PushbackMultiplierMonsterPropertyConfiguration * firm; is(firm))
        return {
            IncreaseOrDecrease(firm->PushbackMultiplier), {{"pushback", Percentage(firm->PushbackMultiplier.Float())}}};
    if (const DirectDamageMultiplierMonsterPropertyConfiguration * armour; is(armour))
        return {IncreaseOrDecrease(armour->DirectDamageMultiplier),
            {{"damage", Percentage(armour->DirectDamageMultiplier.Float())}}};
    if (const StatusEffectImmunityMonsterPropertyConfiguration * immune; is(immune)) {
        // The lower-case name of the damage type is the modifier, so changing that name also
        // changes which text is looked up.
        const DamageType type = immune->StatusEffectTypeResistance;
        return {ToLowerAscii(ToText(type)), {{"icon", Language::GetDamageTypeIconKey(type)}}};
    }
    // The id of the property is the modifier here, not a direction, so each configured mass has
    // its own text.
    if (const MassMonsterPropertyConfiguration * heavy; is(heavy))
        return {heavy->Id.ToString(), {{"mass", Percentage(RelativeMass(*heavy, category, rules))}}};
    // The damage multiplier alone decides between the two variants.
    if (const DamageTypeMultiplierPropertyConfiguration * skin; is(skin))
        return {IncreaseOrDecrease(skin->DamageMultiplier),
            {{"damage", Percentage(skin->DamageMultiplier.Float())},
                {"pushback", Percentage(skin->PushbackMultiplier.Float())},
                {"type", Language::GetDamageTypeTextKey(skin->DamageType, true)}}};
    if (const GhostMonsterPropertyConfiguration * ghost; is(ghost))
        return {"",
            {{"immunity", Seconds(ghost->ImmunityPeriodTicks)},
                {"vulnerability", Seconds(ghost->VulnerabilityPeriodTicks)}}};
    // Both distances are passed in either case; the modifier decides which variant of the text
    // presents them.
    if (const TeleportMonsterPropertyConfiguration * jumper; is(jumper))
        return {jumper->HasRandomRange() ? "range" : "",
            {{"min", Distance(jumper->MinDistance)}, {"max", Distance(jumper->MaxDistance)}}};
    if (const HealerMonsterPropertyConfiguration * healer; is(healer))
        return {"",
            {{"interval", Seconds(healer->IntervalTicks)}, {"healing", TextKey::Number(healer->HealingAmount)},
                {"range", Distance(healer->Range)}}};
    // Chance and health are shown as they are, not as a difference from 1: a chance of 0.3 is
    // formatted as 0.3. A maximum of 1 selects the "once" variant, while 3 selects the plain text
    // and fills in the amount.
    if (const ResurrectionMonsterPropertyConfiguration * riser; is(riser))
        return {riser->MaxAmount < 2 ? "once" : "",
            {{"chance", Language::Literal(Language::FormattedPercentage(riser->Chance.Float()))},
                {"health", Language::Literal(Language::FormattedPercentage(riser->HealthMultiplier.Float()))},
                {"amount", TextKey::Number(riser->MaxAmount)}}};
    if (const BomberMonsterPropertyConfiguration * bomber; is(bomber))
        return {"", {{"lifetime", Seconds(bomber->LifetimeTicks)}}};
    // A property without a branch still gets the text of its type, but with no modifier and no
    // arguments.
    return {};
}

} // namespace

QorCore::TextKey MonsterPropertyDescriptionHelper::GetDescription(
    const MonsterPropertyConfiguration& property, MonsterCategory category, const LogicConfiguration& configuration)
{
    MonsterPropertyDescriptor description = Describe(property, category, configuration);
    return Explain(Language::GetMonsterPropertyDescription(property.GetMonsterPropertyType(), description.Modifier),
        std::move(description.Arguments));
}

} // namespace Client
