/*
 * Turns the definitions of towers, monsters and spells into the lines that a card's information
 * shows. A line's constructor picks its text keys, stores its numbers under names and decides
 * whether it is hidden. Two levels of a card are compared later by matching these names, so a
 * number must keep its name from level to level. For towers a collector adds general lines first
 * and then those that depend on the weapon; lines worth nothing are added too and only marked as
 * hidden.
 */
#include "CardStats.h"

#include "CommonUI/Styles/IconsConfiguration.h"
#include "CommonUI/Texts/Language.h"
#include "CommonUI/Texts/StringUtils.h"
#include "Configuration/Battle/TowerClientData.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/Simulation/BattleSimulation.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Monsters/MonsterDefinition.h"
#include "GameLogic/Spells/SpellConfiguration.h"
#include "GameLogic/StatusEffects/StatusEffectConfiguration.h"
#include "GameLogic/Towers/WeaponSpawningTowerDefinition.h"
#include "GameLogic/Weapons/AreaOfEffectWeapon.h"
#include "GameLogic/Weapons/BeamLikeWeapon.h"
#include "GameLogic/Weapons/BottleLikeWeapon.h"
#include "GameLogic/Weapons/BoulderLikeWeapon.h"
#include "GameLogic/Weapons/CactusLikeWeapon.h"
#include "GameLogic/Weapons/DirectionalArrowLikeWeapon.h"
#include "GameLogic/Weapons/HailstormLikeWeapon.h"
#include "GameLogic/Weapons/LightningLikeWeapon.h"
#include "GameLogic/Weapons/RockLikeWeapon.h"
#include "GameLogic/Weapons/RockPillarLikeWeapon.h"
#include "GameLogic/Weapons/TeleportWeapon.h"
#include "Support/Text.h"

#include <cmath>

namespace Client {

using namespace GameLogic;

namespace {

// Names of numbers and parts of text keys pass through here, so they don't depend on the case used
// in enums or ids.
template <typename T> std::string Lower(const T& value)
{
    return ToLowerAscii(ToText(value));
}

TextKey Highlighted(TextKey text)
{
    return TextKey::Format("card.stat.highlight", {std::move(text)});
}

/// The sign stands apart, for durations have no negative form.
TextKey WithSign(StatType stat, float change, const char* plus)
{
    // A change of -3 becomes "-" and the text for 3. The caller chooses the mark of a rise: "+" in
    // the row, none in the description.
    return TextKey::Format(Language::CombinedUnspacedTexts,
        {change > 0 ? plus : "-", CardStat::ToFormattedValue(stat, std::fabs(change))});
}

} // namespace

// The returned text takes the arguments with it and looks each one up by the name that the text
// asks for. A name without an argument becomes an empty string.
TextKey Explain(std::string id, TextArguments arguments)
{
    return TextKey::NamedFormat(std::move(id), [arguments = std::move(arguments)](const std::string& name) {
        const TextKey* const argument = arguments.TryGetValue(name);
        return argument ? Language::GetText(*argument) : "";
    });
}

// ---- All lines -----------------------------------------------------------------------------------------------------

void ICardStat::Add(StatType stat, float value)
{
    // Uses the type itself as the name, in lower case. Lines that need a different name, such as
    // those of status effects, call the other overload.
    Add(Lower(stat), stat, value);
}

void ICardStat::Add(const std::string& name, StatType shownAs, float value)
{
    // The first number of a name wins and later ones are dropped. A status effect with two
    // attributes therefore keeps the duration of the first.
    for (const Number& number : _numbers) {
        if (number.Name == name)
            return;
    }
    _numbers.Add({name, shownAs, value});
}

float ICardStat::Delta(const Number& number, const ICardStat* next)
{
    // At the highest level there may be no next line, which counts as no change.
    if (!next)
        return 0;
    // Matches by name, not by position. Damage 5 here and 7 in the next line gives 2, and 30 ticks
    // that become 27 give -3. A number that the next line lacks counts as unchanged.
    for (const Number& other : next->_numbers) {
        if (other.Name == number.Name)
            return other.Value - number.Value;
    }
    return 0;
}

float ICardStat::NextLevelDelta(const ICardStat* next) const
{
    // Takes the first number that changes, in the order of adding, and ignores later ones. The
    // result can be negative, so callers must test for a difference from 0 rather than for a rise.
    for (const Number& number : _numbers) {
        if (const float delta = Delta(number, next); delta != 0)
            return delta;
    }
    return 0;
}

TextKey ICardStat::GetDescriptionTextKey(const ICardStat* next) const
{
    // Starts from a copy of the words, so the line stays as it is and can be described again with
    // another next level.
    TextArguments arguments = _words;
    for (const Number& number : _numbers) {
        // Each number gets its own difference here, unlike the row, which shows a single one.
        const float delta = Delta(number, next);
        arguments.Add(number.Name,
            Language::FormatStatLevelUpInfoWithCurrentAndDelta(
                Highlighted(CardStat::ToFormattedValue(number.ShownAs, number.Value)),
                WithSign(number.ShownAs, delta, ""), delta));
    }
    return Explain(_descriptionKey, std::move(arguments));
}

// ---- One number ----------------------------------------------------------------------------------------------------

CardStat::CardStat(StatType type, float value, const std::string& modifier)
    : CardStat(type, Language::GetNamedStat(type, value), modifier)
{
    // The other constructor has already put the name of this value into FormattedValue, or the
    // empty text where the value has none. In that case the plain number takes its place.
    _value = value;
    _hasNamedValue = FormattedValue != Language::Empty;
    if (!_hasNamedValue)
        FormattedValue = ToFormattedValue(type, value);
    // Reads _value, so it has to come after the assignment above.
    _isHidden = IsWorthNothing();
    // The number is stored even when a word is shown, so that the description can give it and its
    // change.
    Add(type, value);
}

CardStat::CardStat(StatType type, const TextKey& word, const std::string& modifier) : _type(type)
{
    // Used alone, this constructor stores no number, so NextLevelDelta gives 0 for lines such as a
    // beam type or a spell rating.
    TitleKey = InfoBoxTitleKey = Language::GetCardStatTitleKey(type, modifier);
    FormattedValue = word;
    _descriptionKey = Language::GetCardStatDescriptionKey(type, modifier);
    // The description needs the direction as an argument. Since it has no number, it goes in as a
    // word.
    if (type == StatType::Direction)
        Add(Lower(type), word);
}

bool CardStat::IsWorthNothing() const
{
    using enum StatType;
    // Only for these types does a small or zero value mean that the tower lacks the feature. Zero
    // damage, for example, stays visible.
    switch (_type) {
    case FireRate:
    case DamageInterval:
    case Lifetime:
        return _value == 0;
    case Push: {
        // The comparison relies on categories that are ordered from weak to strong. None has a
        // test of its own, so its place in that order doesn't matter.
        const StatValueCategory strength = NamedStatClientConfiguration::GetCategoryForValue(_type, _value);
        return strength == StatValueCategory::None || strength <= StatValueCategory::Small;
    }
    default:
        return false;
    }
}

Engine::Sprite* CardStat::GetCardStatIcon() const
{
    return IconsConfiguration::GetStatSprite(_type);
}

bool CardStat::IsHidden(const TowerClientData* tower) const
{
    // A line can be hidden for its value or by the client data of the tower. Without a tower only
    // the value counts.
    return _isHidden || (tower && tower->HiddenStats.Contains(_type));
}

TextKey CardStat::GetValueTextKey(const ICardStat* next) const
{
    // A named value stands alone even if its number changes. Otherwise damage of 100 that rises to
    // 110 gives the two parts "100" and "+10".
    if (_hasNamedValue || !ChangesInLevelUp(next))
        return FormattedValue;
    return TextKey::Format("card.stat.current_and_delta", {FormattedValue, WithSign(_type, NextLevelDelta(next), "+")});
}

// Formats whole values as well as the size of a change, which WithSign passes in without its sign.
// Durations and intervals are expected in ticks, and percentages as parts of one.
TextKey CardStat::ToFormattedValue(StatType type, float value)
{
    using enum StatType;
    switch (type) {
    case None:
    case Direction:
        return Language::Empty;
    case MovementSpeed:
        return Language::FormatMovementSpeedStat(value);
    case Range:
    case Size:
    case TeleportDistance:
    case WeaponSize:
        return Language::FormatRangeStat(value);
    case FireRate:
    case DamageInterval:
        return Language::FormatSpeedStat(value);
    case Push:
        return Language::FormatPushForceStat(value);
    case Lifetime:
    case AngularPeriod:
    case TimeToTeleport:
    case StatusDuration:
    case CooldownTicks:
        return Language::GetFriendlyTickTime(value, true);
    case JumpChance:
    case SlowEffect:
    case CriticalHitChance:
        return Language::Literal(Language::FormattedPercentage(value));
    case DamageOverTime:
        return Language::FormatDamagePerSecondStat(value);
    default:
        return Language::Literal(Support::FormatShortest(value));
    }
}

// ---- Several numbers -----------------------------------------------------------------------------------------------

CombinedCardStat::CombinedCardStat(
    StatType type, const WeaponDefinition& weapon, const WeaponSpawningTowerDefinition& tower)
    : _type(type)
{
    using enum StatType;
    // Areas have a name for each tower.
    const std::string id = Lower(tower.Id());
    const std::string ownName = type == DamageArea ? "." + id : "";
    const std::string kind = type == DamageArea || type == Cooldown ? StringUtils::TryParseIdWithoutElement(id) : "";
    // For DamageArea both keys end in a dot and the tower's id in lower case, so a new tower with
    // such a line needs texts of its own. The other types share one key among all towers.
    const std::string name = Language::GetCombinedCardStatNameKey(type) + ownName;
    TitleKey = Language::GetCombinedCardStatTitleKey(type) + ownName;
    // Four types head the information box with the name that the row shows as its value. The rest
    // repeat the title of the row.
    InfoBoxTitleKey
        = type == Teleport || type == DirectionalArrow || type == Cooldown || type == CriticalHit ? name : TitleKey;
    // The row shows a name here. The numbers are added for the description and for the comparison
    // of levels.
    FormattedValue = name;
    _descriptionKey = Language::GetCombinedStatDescriptionKey(type, kind);
    // Depends on _type and also decides whether the line is hidden.
    AddNumbers(weapon, tower);
}

Engine::Sprite* CombinedCardStat::GetCardStatIcon() const
{
    return IconsConfiguration::GetStatSprite(_type);
}

// The casts to references throw std::bad_cast if the weapon doesn't fit the type, so the caller
// has to pair them correctly.
void CombinedCardStat::AddNumbers(const WeaponDefinition& weapon, const WeaponSpawningTowerDefinition& tower)
{
    using enum StatType;
    const auto addWeaponAmounts = [&] {
        Add(WeaponAmount, float(tower.WeaponAmountAtCurrentRank()));
        // With a MaxTowerMergeRank of 7 this is the amount at rank 6.
        Add(MaxWeaponAmount, float(tower.WeaponAmountAtRank(tower.LogicConfig->Battle->MaxTowerMergeRank - 1)));
    };
    switch (_type) {
    case Teleport: {
        const auto& whirl = dynamic_cast<const TeleportWeaponDefinition&>(weapon);
        _isHidden = whirl.TimeToTeleportTicks == 0;
        Add(TeleportDistance, whirl.TeleportDistance.Float());
        Add(TimeToTeleport, float(whirl.TimeToTeleportTicks));
        return addWeaponAmounts();
    }
    case Cooldown:
        // Either zero means that the tower never pauses between batches. The collector can thus
        // add this line for each tower without asking first.
        _isHidden = tower.CooldownTicks == 0 || tower.WeaponsPerBatchBeforeCooldown == 0;
        Add(CooldownTicks, float(tower.CooldownTicks));
        return Add(WeaponsPerBatchBeforeCooldown, float(tower.WeaponsPerBatchBeforeCooldown));
    case CriticalHit: {
        const HitData& hit = dynamic_cast<const HittingWeaponDefinition&>(weapon).DamageData;
        // A critical hit needs both a chance and an amount, so one of them at zero hides the line.
        _isHidden = hit.CriticalHitAmount == 0 || hit.CriticalHitChance == Fix::Zero;
        Add(CriticalHitChance, hit.CriticalHitChance.Float());
        return Add(CriticalHitDamage, float(hit.CriticalHitAmount));
    }
    case DamageArea:
        Add(Damage, float(tower.BaseDamage()));
        Add(Size, weapon.Size.Float());
        Add(DamageInterval, float(weapon.DamageIntervalTicks.value_or(0)));
        return Add(Push, dynamic_cast<const HittingWeaponDefinition&>(weapon).PushSpeed.Float());
    case Jump: {
        const auto& lightning = dynamic_cast<const LightningLikeWeaponDefinition&>(weapon);
        // The chance of the first jump stands for the line. If it is zero, the line is hidden
        // whatever the jump count says.
        _isHidden = lightning.JumpCount == 0 || lightning.GetJumpChance(0) == Fix::Zero;
        Add(JumpChance, lightning.GetJumpChance(0).Float());
        return Add(JumpNumber, float(lightning.JumpCount));
    }
    case Cactus: {
        const auto& cactus = dynamic_cast<const CactusLikeWeaponDefinition&>(weapon);
        addWeaponAmounts();
        // The time to spawn counts as well: 40 ticks of growing and 20 of spawning are shown as
        // 60.
        return Add(Lifetime, float(cactus.GrowingTimeTicks + cactus.Config.SpawningTimeTicks));
    }
    case DirectionalArrow:
        // Numbers are highlighted when the description is built, but words are passed on as they
        // are, so this one is highlighted here.
        Add("direction",
            Highlighted(Language::FormatDirectionStat(
                dynamic_cast<const DirectionalArrowLikeWeaponDefinition&>(weapon).Config.Direction)));
        return addWeaponAmounts();
    case Bee:
        _isHidden = tower.WeaponAmountAtCurrentRank() == 0;
        return addWeaponAmounts();
    default:
        return addWeaponAmounts();
    }
}

// ---- Status effects ------------------------------------------------------------------------------------------------

StatusEffectCardStat::StatusEffectCardStat(const StatusEffectConfiguration& effect, const WeaponDefinition& weapon)
    : _id(effect.Id)
{
    // Collects a suffix from the attributes in their order, which selects the description. Another
    // order of the same attributes leads to another key.
    std::string kinds;
    TitleKey = "card.status_effect.title";
    for (const auto& attribute : effect.Attributes) {
        kinds += "." + Lower(attribute->GetStatusEffectAttributeType());
        const int duration = attribute->GetDurationTicks(&weapon);
        if (const auto slow = attribute.As<const SlowStatusEffectAttributeConfiguration>()) {
            const Fix part = slow->GetPercentageEffect(&weapon);
            // A slowdown by the whole speed is a stun and gets its own description.
            if (part == Fix::One)
                kinds += ".stun";
            Add("slowness", StatType::SlowEffect, part.Float());
        } else if (const auto damage = attribute.As<const DamageOverTimeStatusEffectAttributeConfiguration>()) {
            kinds += "." + Lower(damage->DamageType);
            TitleKey += ".dot";
            const int64_t hit = damage->GetDamage(weapon);
            const int interval = damage->DamageIntervalTicks;
            // A hit of 10 every 15 ticks would make 20 per second if a second had 30 ticks. An
            // interval of zero gives 0 in place of a division by zero.
            Add("damagepersecond", StatType::DamageOverTime,
                interval ? float(hit) * BattleSimulation::TicksPerSecond / float(interval) : 0);
            // Multiplies before the integer division to lose less: a hit of 10 over 100 ticks at
            // an interval of 15 gives 1000 / 15 = 66, while 100 / 15 first would give only 60.
            Add("totaldamage", StatType::Damage, interval ? float(hit * duration / interval) : 0);
        } else if (const auto wind = attribute.As<const WindStatusEffectAttributeConfiguration>()) {
            Add("push", StatType::SlowEffect, wind->GetPushSpeed(&weapon).Float());
        }
        // With several attributes, only the first one's duration is kept, as Add ignores a name
        // that it already has.
        Add("duration", StatType::StatusDuration, float(duration));
    }
    // Has to follow the loop, which may have extended the title key.
    InfoBoxTitleKey = TitleKey;
    FormattedValue = Language::GetStatusEffectNameKey(effect, weapon);
    _descriptionKey = Language::GetStatusEffectDescriptionKey(kinds);
}

Engine::Sprite* StatusEffectCardStat::GetCardStatIcon() const
{
    return IconsConfiguration::GetStatusEffectIcon(_id);
}

// ---- Towers --------------------------------------------------------------------------------------------------------

TowerPropertyCardStat::TowerPropertyCardStat(const TowerPropertyConfiguration& property, const TowerDefinition& tower)
    : _type(property.GetTowerPropertyType())
{
    // Null for any property other than targeting, which is how the rest of the constructor tells
    // the two cases apart.
    const auto* const targeting = dynamic_cast<const TargetingTowerPropertyConfiguration*>(&property);
    const float range = targeting ? 0 : tower.Range.Float();
    TitleKey = InfoBoxTitleKey = Language::GetTowerPropertyTitleKey(_type);
    FormattedValue = Language::GetTowerPropertyNameKey(property.Id, property.GetStatType(), range);
    _descriptionKey = Language::GetTowerPropertyDescriptionKey(
        _type, targeting ? targeting->TargetingConfigId.ToString() : std::string());
    _isHidden = property.IsHidden;
    // Targeting has no number, so its line never reports a change through NextLevelDelta. The
    // range is stored to be compared with that of the next level.
    if (!targeting)
        Add(StatType::Range, range);
}

Engine::Sprite* TowerPropertyCardStat::GetCardStatIcon() const
{
    return IconsConfiguration::GetTowerPropertyIcon(_type);
}

namespace {

/// Collects the lines of a tower.
class WeaponSpawningTowerStats {
public:
    // Throws std::bad_cast for a tower that doesn't spawn weapons. Only a reference is kept, so
    // the tower must outlive the collector.
    explicit WeaponSpawningTowerStats(const TowerDefinition& tower)
        : _tower(dynamic_cast<const WeaponSpawningTowerDefinition&>(tower))
    {
    }

    // The order of the calls is the order of the lines. The list is moved out at the end, so a
    // collector serves for one call.
    CardStats Collect()
    {
        using enum StatType;
        const WeaponDefinition& weapon = *_tower.SpawningWeaponDefinition;
        // What deals the damage decides the first line: a teleport shows its distance in place of
        // damage, a bottle the area of the weapon it spawns, a rock pillar its own area, and
        // others the plain damage of the tower.
        if (const auto* whirl = dynamic_cast<const TeleportWeaponDefinition*>(&weapon)) {
            AddCombined(Teleport, weapon);
            Add(TeleportDistance, whirl->TeleportDistance.Float());
        } else if (const auto* bottle = dynamic_cast<const BottleLikeWeaponDefinition*>(&weapon)) {
            AddCombined(DamageArea, *bottle->SpawningWeaponDefinition);
        } else if (weapon.Type() == WeaponType::RockPillarLike) {
            AddCombined(DamageArea, weapon);
        } else {
            Add(Damage, float(_tower.BaseDamage()));
        }
        AddProperty(TowerPropertyType::Range);
        Add(FireRate, float(_tower.FireRateTicks));
        AddProperty(TowerPropertyType::Targeting);
        AddCombined(Cooldown, weapon);
        AddWeaponRelatedStats(weapon);
        return std::move(_stats);
    }

private:
    void Add(StatType stat, float value, const std::string& modifier = {})
    {
        _stats.Add(New<CardStat>(stat, value, modifier));
    }
    void AddCombined(StatType stat, const WeaponDefinition& weapon)
    {
        _stats.Add(New<CombinedCardStat>(stat, weapon, _tower));
    }

    void AddProperty(TowerPropertyType type)
    {
        // The first property of the type counts. If the tower has none, the default from the
        // battle configuration fills the line, so range and targeting are present for each tower.
        for (const auto& property : _tower.Properties) {
            if (property->GetTowerPropertyType() == type)
                return _stats.Add(New<TowerPropertyCardStat>(*property, _tower));
        }
        _stats.Add(New<TowerPropertyCardStat>(
            *TowerPropertyConfiguration::GetDefaultPropertyConfig(type, *_tower.LogicConfig->Battle), _tower));
    }

    void AddWeaponRelatedStats(const WeaponDefinition& weapon)
    {
        using enum StatType;
        // Values that don't apply need no test here, for lines such as push, lifetime or interval
        // hide themselves at zero.
        switch (weapon.Type()) {
        case WeaponType::ArrowLike:
        case WeaponType::TomatoLike:
            return AddHit(weapon);
        case WeaponType::RockLike: {
            const auto& rock = As<RockLikeWeaponDefinition>(weapon);
            AddPush(weapon);
            // Critical hit and status effect are added one by one, so that the lines of the
            // obstacle can stand between them.
            AddCombined(CriticalHit, weapon);
            Add(Lifetime, float(rock.ObstacleLifetimeTicks));
            AddObstacleSize(weapon, rock.ObstacleCollider);
            return AddStatusEffect(weapon);
        }
        case WeaponType::BeamLike: {
            const BeamLikeWeaponConfiguration& beam = As<BeamLikeWeaponDefinition>(weapon).Config;
            AddInterval(weapon);
            Add(Lifetime, float(beam.MaxShootingTicks));
            AddPush(weapon);
            // The same choice gives the word and the modifier, which selects the matching title
            // and description.
            _stats.Add(New<CardStat>(
                BeamType, Language::FormatBeamTypeStat(beam.FollowTarget), beam.FollowTarget ? "tracking" : "fixed"));
            return AddLuckAndStatusEffect(weapon);
        }
        case WeaponType::Bee:
            AddCombined(Bee, weapon);
            return AddHit(weapon);
        case WeaponType::BoomerangLike:
            AddCombined(Boomerang, weapon);
            return AddHit(weapon);
        case WeaponType::BottleLike: {
            const auto& bottle = As<BottleLikeWeaponDefinition>(weapon);
            const WeaponDefinition& spawned = *bottle.SpawningWeaponDefinition;
            // The lines of the spawned weapon come first, through a recursive call, and then those
            // of the bottle. Its own modifier below keeps the texts of the bottle's interval apart
            // from those of a spawned weapon's interval.
            AddWeaponRelatedStats(spawned);
            Add(DamageInterval, float(bottle.Config.SpawnInterval), "bottle");
            // The lines of an area include its size.
            if (spawned.Type() != WeaponType::AreaOfEffect)
                Add(Size, spawned.Size.Float());
            return;
        }
        case WeaponType::AreaOfEffect:
            AddInterval(weapon);
            Add(Lifetime, float(As<AreaOfEffectWeaponDefinition>(weapon).LifetimeTicks));
            AddPush(weapon);
            AddCombined(CriticalHit, weapon);
            Add(Size, weapon.Size.Float());
            return AddStatusEffect(weapon);
        case WeaponType::BoulderLike:
            AddInterval(weapon);
            Add(Lifetime, float(As<BoulderLikeWeaponDefinition>(weapon).LifetimeTicks));
            AddPush(weapon);
            AddObstacleSize(weapon, As<HittingWeaponDefinition>(weapon).Collider);
            return AddLuckAndStatusEffect(weapon);
        case WeaponType::DirectionalArrowLike:
            AddPush(weapon);
            _stats.Add(New<CardStat>(Direction,
                Language::FormatDirectionStat(As<DirectionalArrowLikeWeaponDefinition>(weapon).Config.Direction), ""));
            AddCombined(DirectionalArrow, weapon);
            return AddLuckAndStatusEffect(weapon);
        case WeaponType::LightningLike:
            AddCombined(Jump, weapon);
            return AddHit(weapon);
        case WeaponType::RockPillarLike:
            Add(Lifetime, float(As<RockPillarLikeWeaponDefinition>(weapon).AttackingTicks));
            return AddHit(weapon);
        case WeaponType::HailstormLike:
            Add(Lifetime, float(As<HailstormLikeWeaponDefinition>(weapon).AttackingTicks));
            return AddHit(weapon);
        case WeaponType::CactusLike:
            AddCombined(Cactus, weapon);
            return AddHit(weapon);
        case WeaponType::SawbladeLike:
            // Both kinds share a weapon type, so the tower's id tells them apart. The search is
            // case-sensitive, and a renamed id would change the line.
            AddCombined(_tower.Id().ToString().find("tornado") != std::string::npos ? Tornado : Sawblade, weapon);
            AddInterval(weapon);
            return AddHit(weapon);
        case WeaponType::Teleport:
            // Collect has already added the lines of a teleport.
            return;
        }
    }

    // Throws std::bad_cast if the class of a weapon doesn't fit its Type, rather than reading it
    // wrongly.
    template <typename T> static const T& As(const WeaponDefinition& weapon) { return dynamic_cast<const T&>(weapon); }

    void AddHit(const WeaponDefinition& weapon)
    {
        // The usual end of a weapon's lines: push, critical hit and status effect. The weapon must
        // be a HittingWeaponDefinition.
        AddPush(weapon);
        AddLuckAndStatusEffect(weapon);
    }
    void AddPush(const WeaponDefinition& weapon)
    {
        Add(StatType::Push, As<HittingWeaponDefinition>(weapon).PushSpeed.Float());
    }
    void AddLuckAndStatusEffect(const WeaponDefinition& weapon)
    {
        AddCombined(StatType::CriticalHit, weapon);
        AddStatusEffect(weapon);
    }
    /// Its strength depends on the tower's own weapon, even when a spawned weapon applies it.
    void AddStatusEffect(const WeaponDefinition& weapon)
    {
        // A weapon without an effect adds no line at all, unlike the values that are added and
        // then hidden.
        if (const auto* const effect = As<HittingWeaponDefinition>(weapon).StatusEffect)
            _stats.Add(New<StatusEffectCardStat>(*effect, *_tower.SpawningWeaponDefinition));
    }
    void AddInterval(const WeaponDefinition& weapon)
    {
        // A weapon without an interval counts as 0, which IsWorthNothing then hides.
        Add(StatType::DamageInterval, float(weapon.DamageIntervalTicks.value_or(0)));
    }
    void AddObstacleSize(const WeaponDefinition& weapon, const ColliderConfiguration& collider)
    {
        // The modifier gives colliders that aren't triggers a title and description of their own.
        Add(StatType::WeaponSize, weapon.Size.Float(), collider.IsTrigger ? "" : "solid");
    }

    const WeaponSpawningTowerDefinition& _tower;
    CardStats _stats;
};

} // namespace

CardStats MakeTowerStats(const TowerDefinition& tower)
{
    // The list includes hidden lines, so whoever shows it has to ask IsHidden.
    return WeaponSpawningTowerStats(tower).Collect();
}

// ---- Monsters and spells -------------------------------------------------------------------------------------------

CardStats MakeMonsterStats(const MonsterDefinition& monster)
{
    return {New<CardStat>(StatType::Health, float(monster.Health)),
        New<CardStat>(StatType::MonsterAmount, float(monster.Amount))};
}

/// Spells have ratings from 1 to 3, which are shown as words.
CardStats MakeSpellStats(const SpellConfiguration& spell)
{
    const auto makeStat = [](StatType type, int rating) {
        // The rating becomes the end of the key, so a rating of 2 ends in ".2". Nothing checks the
        // range, and a rating outside it leads to a key without a text. As no number is stored,
        // the line has no change to report.
        return New<CardStat>(type, "card.spell." + Lower(type) + "." + std::to_string(rating), "spell");
    };
    return {makeStat(StatType::Damage, spell.DamageRating), makeStat(StatType::Range, spell.RangeRating),
        makeStat(StatType::FireRate, spell.SpeedRating)};
}

} // namespace Client
