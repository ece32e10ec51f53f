/*
 * Collects the faults of a finished configuration as sentences that each start with the place of
 * the fault, such as "battle.towers[bow]". A generic walk over the serializer's type descriptions
 * reaches every record and value below the root, and a member function given to the walk does the
 * checking; special checks then read the typed configuration directly. The work runs in stages,
 * where a stage with faults ends the run because the next one relies on its result: ids first,
 * then what the initialisation needs, then the initialisation itself and everything else. The
 * checks share the configuration, the list of faults, the ids by class and a cache of raised
 * durations.
 */
#include "ConfigurationCheck.h"

#include "GameLogic/Alliance/AllianceConfiguration.h"
#include "GameLogic/Alliance/HordeConfiguration.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/BattlefieldConfiguration.h"
#include "GameLogic/Battle/JokerConfiguration.h"
#include "GameLogic/Cards/CardLevelUpConfiguration.h"
#include "GameLogic/Fusion/FusionConfiguration.h"
#include "GameLogic/Items/InventoryConfiguration.h"
#include "GameLogic/LegalConfiguration.h"
#include "GameLogic/Levels/LevelConfiguration.h"
#include "GameLogic/Levels/MonsterWaveConfiguration.h"
#include "GameLogic/Monsters/MonsterConfiguration.h"
#include "GameLogic/Profile/ProfileConfiguration.h"
#include "GameLogic/Profile/ProfileState.h"
#include "GameLogic/ProgressionConfiguration.h"
#include "GameLogic/Pvp/MonsterLootChestConfiguration.h"
#include "GameLogic/Pvp/OpponentData.h"
#include "GameLogic/Pvp/PvpConfiguration.h"
#include "GameLogic/Quests/QuestConfiguration.h"
#include "GameLogic/Quests/QuestsConfiguration.h"
#include "GameLogic/Rewards/RewardConfiguration.h"
#include "GameLogic/Rewards/RewardsConfiguration.h"
#include "GameLogic/Shop/CardPackRollConfiguration.h"
#include "GameLogic/Shop/ProductDefinition.h"
#include "GameLogic/Shop/ProductPlacement.h"
#include "GameLogic/Shop/ShopConfiguration.h"
#include "GameLogic/Spells/SpellConfiguration.h"
#include "GameLogic/Spells/SpellsConfiguration.h"
#include "GameLogic/StatusEffects/StatusEffectConfiguration.h"
#include "GameLogic/Towers/TowerConfiguration.h"
#include "GameLogic/Towers/TowerPropertyConfiguration.h"
#include "GameLogic/Tutorials/TutorialsConfiguration.h"
#include "GameLogic/Weapons/AreaOfEffectWeapon.h"
#include "Support/GLH.h"
#include "Support/Json/ValueWriter.h"
#include "Support/RulesHost.h"

#include <algorithm>
#include <map>
#include <set>

namespace Authoring {

using namespace GameLogic;

namespace {

/// Members that must be above 0, by the end of the class name: divisors, countdowns and speeds.
const std::map<std::string_view, std::vector<std::string_view>> AboveZero {
    {"BagEntry", {"n"}},
    {"BattleConfiguration",
        {"towerDeckSize", "monsterDeckSize", "handSize", "maxEnergy", "energyPerTick", "startingLives",
            "maxTowerMergeRank", "maxLevelBattleDurationSeconds", "maxPvpBattleDurationSeconds",
            "monsterColliderSizeMultiplier"}},
    {"BomberMonsterPropertyConfiguration", {"lifetimeTicks"}},
    {"DangerAreaConfiguration", {"damageIntervalTicks"}},
    {"FusionConfiguration", {"singleFusionCardCount", "batchFusionCardCount"}},
    {"HealerMonsterPropertyConfiguration", {"intervalTicks"}},
    {"HordeConfiguration", {"baseHealth"}},
    {"HordeSettingsConfiguration",
        {"maxBattleDurationSeconds", "battleWaveTimerSeconds", "monsterSpeedMultiplier", "monsterSizeMultiplier"}},
    {"LevelConfiguration", {"monsterHealthMultiplier", "monsterAmountMultiplier"}},
    {"MonsterCategoryConfiguration", {"size", "mass", "energyShares"}},
    {"MonsterDetailsConfiguration", {"health", "amount"}},
    {"MonsterGroupFormation", {"width"}},
    {"MonsterLootChestConfiguration", {"maxCollectSeconds"}},
    {"PathingMonsterConfiguration", {"pathingSpeed"}},
    {"ProgressionConfiguration", {"maxPveEnergy", "maxPvpEnergy", "maxQuestEnergy", "maxHordeEnergy"}},
    {"PvpConfiguration", {"maxHistoryResults"}},
    {"RangeTowerPropertyConfiguration", {"range"}},
    {"SpeedMultiplierMonsterPropertyConfiguration", {"speedMultiplier"}},
    {"TimedResourceConfiguration", {"productionIntervalSeconds"}},
    {"TowerConfiguration", {"fireRateTicks", "weaponsPerShot"}},
    {"WeaponConfiguration",
        {"size", "damageIntervalTicks", "ticksToTargetPosition", "ticksToMaxRange", "linearPeriod", "angularPeriod",
            "launchSpeed", "normalSpeed", "attackingSpeed", "randomDestinationTicks", "growingTimeTicks",
            "attackingTicks", "timeToTeleportTicks", "lifetimeTicks", "totalWeapons"}},
};

/// The only members that may be negative.
const std::set<std::string_view> MayBeNegative {"damageModifier", "healthWeight", "levelFactors", "pushSpeed",
    "randomSeed", "sizeWeight", "statusEffectWeight", "ticksBeforeShootingWhenTargetBecomesLocked", "trophiesOnDefeat",
    "waypointDistanceWeight"};

// Holds the state of one run. The order of calls in Run is part of the contract: most checks index
// dictionaries by id or follow references without testing them, because an earlier stage has
// already reported what would be missing.
class Checker {
public:
    explicit Checker(LogicConfiguration& config) : _config(config) { }

    // Returns the faults in the order in which they were found; an empty list means that no check
    // objected. An early return hands over only the faults of the stages so far, so mending those
    // can bring up others in the next run.
    std::vector<std::string> Run()
    {
        // Needs only the type descriptions, not the data, so it can come before the ids are known
        // to be right.
        CheckOwnNames();
        // The following checks look up ids, and the initialisation relies on the rest.
        VisitAll(&Checker::CollectOwnId);
        // A second walk, because a record may be named before the place where it stands; every own
        // id has to be collected before the first one is looked up.
        VisitAll(&Checker::CheckId);
        if (!_faults.empty())
            return _faults;
        // These three run before the initialisation, so they must read only what was in the files,
        // not what Init derives.
        CheckMonsters();
        CheckInventory();
        CheckPvp();
        if (!_faults.empty())
            return _faults;
        // This changes the configuration that the caller passed in. It is reached only with an
        // empty list of faults.
        _config.Init();

        // From here on faults no longer stop the run. Each check adds to the same list, so one run
        // reports them all, and no check may count on an earlier one of this stage having passed.
        VisitAll(&Checker::CheckValue);
        CheckBattle();
        CheckBattlefields();
        CheckTowers();
        CheckSpells();
        CheckProgression();
        CheckFusion();
        CheckQuests();
        CheckShop();
        CheckAlliances();
        CheckTutorials();
        CheckProfile();
        return _faults;
    }

private:
    using Visitor = void (Checker::*)(const ValueType& type, const void* value, const std::string& place);

    // Records a fault but doesn't stop the caller: code after a failed expectation still runs and
    // has to guard itself against the bad value. The text is built even when the condition holds,
    // so its arguments must be valid in both cases. Place and text are joined by a space and
    // should read as one sentence.
    void Expect(bool holds, const std::string& place, const std::string& otherwise)
    {
        if (!holds)
            _faults.push_back(place + " " + otherwise);
    }

    /// The members above are text, so a renamed one would no longer be checked.
    void CheckOwnNames()
    {
        std::map<std::string_view, const JsonInfo*> records;
        CollectRecords(ValueTypeOf<LogicConfiguration>, records);
        const auto isKnown = [&](std::string_view className, std::string_view member) {
            // Class names are compared by their end, as in CheckRecord, and one matching class
            // with the member is enough. "WeaponConfiguration" thus stands for all weapon classes,
            // though many of the listed members exist only in some of them.
            return GLH::Any(records,
                [&](const auto& record) { return record.first.ends_with(className) && record.second->Find(member); });
        };
        for (const auto& [className, members] : AboveZero) {
            for (const std::string_view member : members)
                Expect(isKnown(className, member), std::string(className) + "." + std::string(member), "is no member");
        }
        // Every name ends with the empty text, so the member may belong to any class.
        for (const std::string_view member : MayBeNegative)
            Expect(isKnown("", member), std::string(member), "is no member");
    }

    // Gathers the classes that can occur below a type. Lists, dictionaries, references and
    // optionals are passed through by way of their element and key types, either of which may be
    // null; only records are entered in the map.
    static void CollectRecords(const ValueType& type, std::map<std::string_view, const JsonInfo*>& records)
    {
        for (const ValueType* const part : {type.Element, type.Key}) {
            if (part)
                CollectRecords(*part, records);
        }
        if (type.Kind == ValueKind::Record)
            CollectRecords(type.Info(), records);
    }

    static void CollectRecords(const JsonInfo& info, std::map<std::string_view, const JsonInfo*>& records)
    {
        // A class that is already in the map ends the recursion. Without this, classes that
        // contain each other would be followed without end.
        if (!records.emplace(info.ClassName, &info).second)
            return;
        for (const JsonFieldInfo& field : info.Fields)
            CollectRecords(*field.Type, records);
        // A member declared with a base class can hold any class that is registered by tag, so
        // those and their members count as well.
        for (const JsonInfo::TaggedClass& concrete : info.TypesByTag)
            CollectRecords(concrete.Info(), records);
    }

    // ---- Every value, wherever it stands

    void VisitAll(Visitor visit) { Visit(visit, ValueTypeOf<LogicConfiguration>, &_config, ""); }

    /// Visits the value, then everything in it.
    void Visit(Visitor visit, const ValueType& type, const void* value, const std::string& place)
    {
        // Lists, dictionaries, references and optionals are not passed to the visitor themselves,
        // only what they hold. A visitor therefore sees records and single values, and a reference
        // adds nothing to the place.
        switch (type.Kind) {
        case ValueKind::List:
        case ValueKind::Dictionary: {
            const ItemSpan items = type.Items(value);
            for (size_t i = 0; i < items.Count; ++i) {
                // Items are addressed by bytes, as their type is known only at run time. In a
                // dictionary the key lies at the start of the item and the value ValueOffset bytes
                // after it. The key serves to name the place and is not visited.
                const char* const item = items.Data + i * items.Stride;
                // The position names the item unless the dictionary has ids as keys: the tower
                // "bow" gives "battle.towers[bow]", while the third item of a list gives "[2]".
                std::string name = std::to_string(i);
                if (type.Kind == ValueKind::Dictionary && type.Key->Kind == ValueKind::ConfigId)
                    name = reinterpret_cast<const ConfigId*>(item)->ToString();
                Visit(visit, *type.Element, item + type.ValueOffset, place + "[" + name + "]");
            }
            return;
        }
        case ValueKind::Reference:
        case ValueKind::Optional:
            // What is null or not set ends the walk here, so visitors never get a null value from
            // a reference.
            if (const void* const target = type.Target(value))
                Visit(visit, *type.Element, target, place);
            return;
        case ValueKind::Record:
            (this->*visit)(type, value, place);
            // The fields are those of the object's actual class, not of the declared one;
            // otherwise the members that a derived class adds would go unchecked.
            for (const JsonFieldInfo& field : type.Info().ConcreteInfo(value).Fields) {
                VisitField(field, value, [&](const void* member) {
                    // The root has an empty place, so its members start without a dot: "battle",
                    // then "battle.towers".
                    Visit(visit, *field.Type, member, (place.empty() ? "" : place + ".") + std::string(field.Name));
                });
            }
            return;
        default:
            return (this->*visit)(type, value, place);
        }
    }

    // Ids are kept apart by the class of the id, so a tower and a weapon may both be called "bow",
    // but two towers may not. The set refuses the second insertion, and so the fault is reported
    // at the later of the two places.
    void CollectOwnId(const ValueType& type, const void* value, const std::string& place)
    {
        // Quest slots have no record of their own.
        const bool isOwn = place.ends_with(".id") || place.ends_with(".slotId");
        const ConfigId* const id = isOwn ? AsId(type, value) : nullptr;
        if (id)
            Expect(_ids[type.ClassName].insert(id->ToString()).second, place,
                "is the id of another record too: " + id->ToString());
    }

    // Sees the own ids as well, which pass because CollectOwnId has entered them. A class of which
    // no record has an id gets an empty set from the map, so any reference to it is a fault.
    void CheckId(const ValueType& type, const void* value, const std::string& place)
    {
        if (const ConfigId* const id = AsId(type, value))
            Expect(_ids[type.ClassName].contains(id->ToString()), place,
                "names " + id->ToString() + ", which no " + std::string(type.ClassName) + " is");
    }

    /// Null for other values, and for an id that names nothing.
    static const ConfigId* AsId(const ValueType& type, const void* value)
    {
        // The kind has to be tested before the cast, as the pointer carries no type of its own.
        const auto* const id = type.Kind == ValueKind::ConfigId ? static_cast<const ConfigId*>(value) : nullptr;
        return id && *id ? id : nullptr;
    }

    // Whole numbers are turned into Fix so that one set of limits serves both kinds. Values by
    // merge rank are records with a list inside, and the walk brings their numbers here one at a
    // time.
    void CheckValue(const ValueType& type, const void* value, const std::string& place)
    {
        if (type.Kind == ValueKind::Record)
            CheckRecord(type.Info().ConcreteInfo(value), value, place);
        else if (type.Kind == ValueKind::Int32)
            CheckNumber(Fix::FromInt(*static_cast<const int*>(value)), place);
        else if (type.Kind == ValueKind::Fix)
            CheckNumber(*static_cast<const Fix*>(value), place);
    }

    // Zero is allowed here; members that must be above 0 are dealt with in CheckRecord. The rules
    // go by the member's name alone, whatever class it stands in, so a new member that may be
    // negative needs an entry in MayBeNegative.
    void CheckNumber(Fix number, const std::string& place)
    {
        // "battle.weapons[bow].damage.vs[2]" is one of the damages.
        std::string_view member = std::string_view(place).substr(0, place.find_last_not_of("[]0123456789") + 1);
        // With the place above, cutting brackets and digits off the end leaves
        // "battle.weapons[bow].damage.vs", this step leaves "battle.weapons[bow].damage", and the
        // next one "damage".
        if (member.ends_with(".vs"))
            member.remove_suffix(3);
        // Without a dot rfind gives npos, and npos + 1 is 0, so a place of one part stays whole.
        member.remove_prefix(member.rfind('.') + 1);
        Expect(number >= Fix::Zero || MayBeNegative.contains(member), place, "must not be negative");
        // The first letters are left out so that a name matches both at its start and within it:
        // "chance" as well as "criticalHitChance".
        const bool isChance = member.find("hance") != member.npos || member.find("robability") != member.npos;
        Expect(number <= Fix::One || !isChance, place, "is more than certain");
    }

    // Picks the checks by the end of the class name. The casts below trust that name, as the
    // record comes without a type: a new class whose name ends with "LevelConfiguration", for
    // instance, must really derive from LevelConfiguration.
    void CheckRecord(const JsonInfo& info, const void* record, const std::string& place)
    {
        // Such a weapon may hit in the tick in which it is fired, so 0 ticks to the target are
        // allowed for it, though its name also matches the entry for all weapons.
        const bool strikesAtOnce = info.ClassName.ends_with("LightningLikeWeaponConfiguration");
        for (const auto& [className, members] : AboveZero) {
            for (const std::string_view member : members) {
                // One class can match several entries, and all of them apply. Listed members that
                // the class doesn't have are passed over; CheckOwnNames makes sure that each
                // exists in at least one class.
                const JsonFieldInfo* const field = info.ClassName.ends_with(className) ? info.Find(member) : nullptr;
                if (field && !(strikesAtOnce && member == "ticksToTargetPosition"))
                    Expect(
                        SmallestOf(*field, record) > Fix::Zero, place + "." + std::string(member), "must be above 0");
            }
        }
        if (info.ClassName.ends_with("LevelConfiguration"))
            CheckLevel(*static_cast<const LevelConfiguration*>(record), place);
        if (info.ClassName.ends_with("StatusEffectAttributeConfiguration"))
            CheckStatusEffect(info, record, place);
        // The name's end alone would be too wide for this cast, so the class must also have the
        // member for the card pool.
        if (info.ClassName.ends_with("RewardConfiguration") && info.Find("cardPoolId"))
            CheckReward(*static_cast<const RewardConfiguration*>(record), place);
        if (info.ClassName == "CardPackRollConfiguration")
            CheckCardPackRoll(*static_cast<const CardPackRollConfiguration*>(record), place);
    }

    /// A number; for values by merge rank the smallest one.
    Fix SmallestOf(const JsonFieldInfo& field, const void* record) const
    {
        const void* const value = field.In(record);
        if (field.Type->Kind == ValueKind::Int32)
            return Fix::FromInt(*static_cast<const int*>(value));
        if (field.Type->Kind == ValueKind::Fix)
            return *static_cast<const Fix*>(value);
        // Ranks count from 0, so a maximum of 5 means ranks 0 to 4. If the maximum itself is not
        // above 0, no rank is computed and the member passes; the fault then shows at
        // battle.maxTowerMergeRank.
        Fix smallest = Fix::MaxValue;
        for (int rank = 0; rank < _config.Battle->MaxTowerMergeRank; ++rank) {
            smallest = Fix::Min(smallest,
                field.Type == &ValueTypeOf<IntMergeRankStat>
                    ? Fix::FromInt(static_cast<const IntMergeRankStat*>(value)->Compute(rank))
                    : static_cast<const FixMergeRankStat*>(value)->Compute(rank));
        }
        return smallest;
    }

    // ---- Battles

    void CheckMonsters()
    {
        const auto& categories = _config.Battle->MonsterCategoryConfigurations;
        // Goes through the enumeration rather than the data, so a category that is added to the
        // rules is asked for here without a change.
        for (const EnumInfo::Member& category : EnumInfoOf(MonsterCategory()).Members()) {
            Expect(categories.ContainsKey(MonsterCategory(category.Value)), "battle.monsterCategoryConfigurations",
                "lack " + category.Name);
        }
        for (const auto& [id, monster] : _config.Battle->Monsters) {
            // Needed beyond this check: CheckLevel reads the formation from PveDetails without
            // testing for null.
            Expect(monster->PveDetails && monster->PvpDetails, "battle.monsters[" + id.ToString() + "]",
                "must have details for levels and for duels");
        }
    }

    void CheckBattle()
    {
        // Monsters on the outer lanes end up to 1.2 beside the castle and must still touch it.
        const BattleConfiguration& battle = *_config.Battle;
        for (const auto& category : battle.MonsterCategoryConfigurations.Values()) {
            // The size counts as a width, so half of it adds to the castle's radius. A radius of
            // 1, a size of 0.5 and a multiplier of 1 reach 1 + 0.25 = 1.25.
            const Fix reach = battle.CastleRadius + category->Size * battle.MonsterColliderSizeMultiplier / 2;
            Expect(reach > Fix::Ratio10(13), "battle.castleRadius",
                "is so small that " + ToText(category->Category) + " monsters circle the castle for ever");
        }
        Expect(battle.HandSize <= 4, "battle.handSize", "is more than the four cards that the screen has places for");
    }

    void CheckBattlefields()
    {
        const BattleConfiguration& battle = *_config.Battle;
        for (const auto& [id, field] : battle.Battlefields) {
            const std::string place = "battle.battlefields[" + id.ToString() + "]";
            Expect(!field->Paths.IsEmpty() && field->Paths.Count() <= 3, place, "must have one to three roads");
            Expect(field->TowerSlots.Count() >= 8 && field->TowerSlots.Count() <= 12, place, "must have 8 to 12 slots");
            for (const List<FixVector2>& path : field->Paths) {
                // The count is tested first, so Last is not asked of an empty road. A road runs
                // towards the castle, which stands at the origin, and its last point must be
                // exactly there.
                Expect(path.Count() > 1 && path.Last() == FixVector2::Zero, place, "has a road that misses the castle");
                for (int i = 0; i < path.Count(); ++i) {
                    // Clamping leaves a point unchanged just when it lies within the boundaries,
                    // edges included, so the comparison tests both axes at once.
                    Expect(
                        FixVector2::Clamp(path[i], battle.BattleBoundariesMin, battle.BattleBoundariesMax) == path[i],
                        place, "has a road that leaves the battle's boundaries, where monsters can't follow it");
                    if (i == 0)
                        continue;
                    const FixVector2 stretch = path[i] - path[i - 1];
                    // Compares squares and so needs no root; the limit of 1 is its own square. Two
                    // equal points in a row have length 0 and are caught here too.
                    Expect(
                        FixVector2::LengthSquared(stretch) >= Fix::One, place, "has a stretch of road shorter than 1");
                    Expect(stretch.GetX() == Fix::Zero || stretch.GetY() == Fix::Zero, place,
                        "has a slanting road, which no tile can show");
                }
            }
        }
    }

    void CheckTowers()
    {
        const CardLevelUpConfiguration& levelUp = *_config.Progression->CardLevelUp;
        // Counts by rarity the towers that may appear as jokers.
        std::map<RarityType, int> candidates;
        for (const auto& [id, tower] : _config.Battle->Towers) {
            const std::string place = "battle.towers[" + id.ToString() + "]";
            Expect(levelUp.GetFixStatLevelIncrease(tower->LevelStatIncreases, StatType::Damage, 1) == Fix::One, place,
                "must raise Damage by level, with factor 1 at level 1");
            ExpectValid(*tower, place);
            CheckLuckyHits(*tower, place);
            // Adds 1 or 0. A rarity whose towers are all on the black list still gets its entry,
            // with 0, and is therefore reported below; a rarity without towers gets none.
            candidates[tower->Rarity] += !_config.Battle->Jokers->BlackListedTowers.Contains(id);
        }
        for (const auto& [id, weapon] : _config.Battle->Weapons)
            ExpectValid(*weapon, "battle.weapons[" + id.ToString() + "]");
        for (const auto& [rarity, count] : candidates) {
            // At least one tower has to remain outside the deck: with a deck of 5, five towers of
            // a rarity are too few and six are enough. Rarities below the minimum for jokers are
            // exempt.
            Expect(count > _config.Battle->TowerDeckSize || rarity < _config.Battle->Jokers->MinimumJokerRarity,
                "battle.jokers", "run out when a deck holds all towers of rarity " + ToText(rarity));
        }
        for (const auto& [kind, usual] : {std::pair(TowerPropertyType::Range, "range_average"),
                 std::pair(TowerPropertyType::Targeting, "targeting_default")}) {
            const auto property = _config.Battle->TowerProperties.TryGetValue(TowerPropertyConfigId(usual));
            Expect(property && (*property)->GetTowerPropertyType() == kind, "battle.towerProperties",
                "lack the " + ToText(kind) + " " + usual + ", which towers have that name none");
        }
    }

    /// Card levels multiply the damage but are only added to that of critical hits.
    void CheckLuckyHits(const TowerConfiguration& tower, const std::string& place)
    {
        // Compares both kinds of hit for each merge rank and card level. For a plain damage of 10
        // with factor 2.5 and a lucky one of 20 with 4 added, it is 24 against 25, which is a
        // fault.
        const CardLevelUpConfiguration& levelUp = *_config.Progression->CardLevelUp;
        const auto raise = [&](StatType stat, int level) {
            return levelUp.GetFixStatLevelIncrease(tower.LevelStatIncreases, stat, level);
        };
        for (const WeaponConfigId& id : _config.Battle->GetWeaponIdsFromTowerId(tower.Id)) {
            const WeaponConfiguration& weapon = *_config.Battle->Weapons[id];
            // Area weapons are told apart by a cast, as they must have no chance of a lucky hit at
            // all; for them there is nothing to compare.
            if (const auto* const area = dynamic_cast<const AreaOfEffectWeaponConfiguration*>(&weapon)) {
                Expect(area->CriticalHitChance.BaseValue() == Fix::Zero, place,
                    "promises lucky hits of " + id.ToString() + ", but an area has none");
                continue;
            }
            const JsonInfo& info = JsonInfoOf<WeaponConfiguration>().ConcreteInfo(&weapon);
            // Looks the member up by name because the weapon classes don't share it through their
            // base. The result is read as an IntMergeRankStat, so members asked for here must have
            // that type.
            const auto find = [&](const char* member) {
                const JsonFieldInfo* const field = info.Find(member);
                return field ? static_cast<const IntMergeRankStat*>(field->In(&weapon)) : nullptr;
            };
            // Weapons have either one damage or a range of it, and for a range the upper ends are
            // compared. With neither, plain is null and the loop doesn't run. A class that has the
            // plain member must have its lucky counterpart, which is used without a test.
            const auto* const plain = find(info.Find("damage") ? "damage" : "maxDamage");
            const auto* const lucky = find(info.Find("damage") ? "criticalHitDamage" : "maxCriticalHitDamage");
            // One counter runs through all ranks of a level before the next level: with 5 ranks, i
            // = 7 is rank 2 at level 2. The first failure is thus at the lowest level concerned,
            // which is the one the message names, and ends the check for this tower.
            for (int i = 0; plain && i < _config.Battle->MaxTowerMergeRank * levelUp.GetMaxLevel(tower.Rarity); ++i) {
                const int rank = i % _config.Battle->MaxTowerMergeRank;
                const int level = 1 + i / _config.Battle->MaxTowerMergeRank;
                if (lucky->Compute(rank) + raise(StatType::CriticalHitDamage, level)
                    < plain->Compute(rank) * raise(StatType::Damage, level))
                    return Expect(false, place,
                        "does less with a lucky hit than with a plain one from card level " + std::to_string(level)
                            + " on");
            }
        }
    }

    /// The rules' own checks, whose messages name no place.
    template <typename Record> void ExpectValid(const Record& record, const std::string& place)
    {
        // Turns the exception into a fault with a place, so the remaining records are still
        // checked. Exceptions of other types are not caught and end the run.
        try {
            record.Validate(_config);
        } catch (const GameLogicException& failure) {
            Expect(false, place, "is refused: " + failure.Message());
        }
    }

    void CheckSpells()
    {
        static const std::set<WeaponType> WithoutTarget {WeaponType::AreaOfEffect, WeaponType::HailstormLike};
        for (const auto& [id, spell] : _config.Battle->Spells->Cards) {
            // Every spell card is taken to be a WeaponSpellConfiguration. A new kind of spell
            // needs a test before this cast.
            const auto& weapon = _config.Battle->Weapons[static_cast<const WeaponSpellConfiguration&>(*spell).WeaponId];
            Expect(WithoutTarget.contains(weapon->GetWeaponType()), "battle.spells.cards[" + id.ToString() + "]",
                "has a weapon that needs a target");
        }
    }

    void CheckStatusEffect(const JsonInfo& info, const void* record, const std::string& place)
    {
        // Effects that do no damage at intervals lack the member and have nothing to check.
        const JsonFieldInfo* const interval = info.Find("damageIntervalTicks");
        if (!interval)
            return;
        const int ticks = *static_cast<const int*>(interval->In(record));
        Expect(ticks > 0, place, "damageIntervalTicks must be above 0");
        const auto& effect = *static_cast<const StatusEffectAttributeConfiguration*>(record);
        // The test is repeated because Expect doesn't leave the method, and the remainder below
        // must not be taken with 0. An effect may also have no duration.
        if (ticks <= 0 || !effect.DurationTicks)
            return;
        for (int rank = 0; rank < _config.Battle->MaxTowerMergeRank; ++rank) {
            const int duration = effect.DurationTicks->Compute(rank);
            // Each duration must stay a multiple with every increase that a card level can bring.
            // With an interval of 10 and a duration of 40, an increase of 5 gives 45, which leaves
            // 5 and is reported. The first such case ends the check of this effect.
            for (const int added : RaisedDurations()) {
                if ((duration + added) % ticks == 0)
                    continue;
                return Expect(false, place,
                    "lasts " + std::to_string(duration + added) + " ticks, which is no multiple of its interval");
            }
        }
    }

    /// The increases of status effect durations by card levels.
    const std::set<int>& RaisedDurations()
    {
        // Computed once, on first use. The 0 inserted below, for an effect without any increase,
        // also keeps the set from being empty afterwards, so emptiness can mean "not computed
        // yet".
        if (!_raisedDurations.empty())
            return _raisedDurations;
        _raisedDurations.insert(0);
        const CardLevelUpConfiguration& levelUp = *_config.Progression->CardLevelUp;
        // Increases are gathered from all towers, not only from those that cause a given effect,
        // so an effect has to fit the increases of every tower. The set drops the many repeated
        // values.
        for (const auto& tower : _config.Battle->Towers.Values()) {
            for (int level = 1; level <= levelUp.GetMaxLevel(tower->Rarity); ++level) {
                // Only whole ticks count: an increase of 2.5 is entered as 2.
                _raisedDurations.insert(Fix::FloorToInt(
                    levelUp.GetFixStatLevelIncrease(tower->LevelStatIncreases, StatType::StatusDuration, level)));
            }
        }
        return _raisedDurations;
    }

    // ---- Levels

    void CheckLevel(const LevelConfiguration& level, const std::string& place)
    {
        // Levels of hordes are recognised by where they stand. They are not held to
        // battle.monsterEnergyByWave, as hordes have their own energies in
        // alliances.hordeSettings.
        const bool isHorde = place.starts_with("alliances.");
        const int roads = _config.Battle->Battlefields[level.BattlefieldId]->Paths.Count();
        Expect(level.Waves.Count() >= 3 && level.Waves.Count() <= 8, place, "must have 3 to 8 waves");
        Expect(isHorde || level.Waves.Count() <= _config.Battle->MonsterEnergyByWave.Count(), place,
            "has more waves than battle.monsterEnergyByWave");
        for (int i = 0; i < level.Waves.Count(); ++i) {
            const MonsterWaveConfiguration& wave = *level.Waves[i];
            const std::string where = place + ".waves[" + std::to_string(i) + "]";
            Expect(wave.GroupsByPath.Count() <= roads, where, "has monsters for more roads than the battlefield");
            int created = 0;
            std::set<int> rowsByRoad;
            for (const auto& groups : wave.GroupsByPath) {
                int rows = 0;
                for (const MonsterGroupConfiguration& group : groups) {
                    const MonsterConfiguration& monster = *_config.Battle->GetMonsterConfiguration(group.MonsterId);
                    // The multipliers of level, wave and group are applied together, before the
                    // amount becomes a whole number. Rounding after each step could give another
                    // count.
                    const int amount = monster.GetAmount(
                        level.MonsterAmountMultiplier * wave.MonsterAmountMultiplier * group.MonsterAmountMultiplier,
                        false);
                    // A group's own formation goes before the one that the monster has for levels.
                    const auto& formation = group.Formation ? group.Formation : monster.PveDetails->Formation;
                    // Rounds up, since a row that is not full still takes a row: 7 monsters at 3
                    // per row give (7 + 2) / 3 = 3. The rows of all groups on a road add up.
                    rows += (amount + formation->MonstersPerRow() - 1) / formation->MonstersPerRow();
                    created += amount;
                }
                // Roads without monsters don't count, so a wave may leave roads empty.
                if (rows > 0)
                    rowsByRoad.insert(rows);
            }
            Expect(created > 0, where, "has no monster");
            // The count is rounded in another order, and a monster that never appears would keep the wave from ending.
            Expect(wave.MonstersCount <= created, where,
                "waits for " + std::to_string(wave.MonstersCount) + " monsters, of which " + std::to_string(created)
                    + " come");
            // The set holds each number of rows once, so more than one entry means that roads
            // differ: 3 and 3 rows pass, 3 and 2 don't.
            Expect(rowsByRoad.size() <= 1, where,
                "brings more rows on one road than on another, and what is left over comes all at once");
        }
    }

    void CheckProgression()
    {
        const ProgressionConfiguration& progression = *_config.Progression;
        // Each rarity of the enumeration needs an entry, whether or not a card has that rarity
        // yet.
        for (const EnumInfo::Member& rarity : EnumInfoOf(RarityType()).Members()) {
            Expect(GLH::Any(progression.CardLevelUp->LevelUpCosts,
                       [&](const auto& cost) { return cost->Rarity == RarityType(rarity.Value); }),
                "progression.cardLevelUp", "has no costs for " + rarity.Name);
        }
        for (const auto& [id, level] : progression.MainLevels)
            CheckEnergyCost(*level, progression.MaxPveEnergy, "progression.mainLevels[" + id.ToString() + "]");
        // Stands for "no milestone yet", which the condition for the first one tests.
        int last = -1;
        for (const auto& milestone : progression.MilestoneRewards) {
            const std::string place = "progression.milestoneRewards[" + milestone->LevelId.ToString() + "]";
            Expect(progression.MainLevels.ContainsKey(milestone->LevelId), place, "is no main level");
            // The first milestone may have index 0 or 1. Each later one needs a higher index than
            // its predecessor, so two at the same level are refused as well.
            Expect(milestone->LevelIndex > last && (last >= 0 || milestone->LevelIndex <= 1), place,
                "must come later than the one before, the first at one of the first two levels");
            // The last level can't carry a milestone: with 10 main levels the highest index
            // allowed is 8.
            Expect(milestone->LevelIndex < progression.MainLevels.Count() - 1, place,
                "is reached with the level after it, and there is none");
            last = milestone->LevelIndex;
        }
        // Fewer than the deck holds, not as many, so at least one place stays free.
        Expect(progression.StartingCards.Count() < _config.Battle->TowerDeckSize
                && GLH::All(
                    progression.StartingCards, [](const CardConfigId& card) { return bool(card.AsTowerConfigId()); }),
            "progression.startingCards", "must be towers that leave room in the deck");
    }

    // The limit is passed in because main levels and quests draw on different kinds of energy,
    // each with its own maximum.
    void CheckEnergyCost(const LevelConfiguration& level, int maxEnergy, const std::string& place)
    {
        Expect(level.EnergyCost <= maxEnergy, place, "costs more energy than anybody can have");
    }

    void CheckQuests()
    {
        std::set<std::string> products;
        // Taken from the clock of the machine, so the outcome for a rotation can depend on when
        // the check runs.
        const int64_t inAYear = RulesHost::MachineTimeSeconds() + 365 * 24 * 3600;
        for (const auto& rotation : _config.Quests->QuestRotations) {
            // The duration is tested first, so the rotation is not asked for a quest when its
            // duration is 0 or less.
            Expect(rotation->QuestDuration > 0 && rotation->GetCurrentOrNextQuest(inAYear),
                "quests.questRotations[" + rotation->SlotId.ToString() + "]",
                "must have quests, a duration above 0, and a start within a year, in seconds since 2000");
        }
        for (const auto& [id, quest] : _config.Quests->Quests) {
            const std::string place = "quests.quests[" + id.ToString() + "]";
            Expect(!quest->Levels.IsEmpty(), place, "has no levels");
            for (const auto& [levelId, level] : quest->Levels)
                CheckEnergyCost(
                    *level, _config.Progression->MaxQuestEnergy, place + ".levels[" + levelId.ToString() + "]");
            // Not every quest sells something, but each product may belong to one quest only.
            if (quest->AssociatedProduct) {
                Expect(products.insert(quest->AssociatedProduct->ProductId.ToString()).second, place,
                    "sells what another quest sells");
            }
        }
    }

    // ---- What players get

    void CheckInventory()
    {
        // The first loop refuses a second emblem for a pair of element and rarity, the next one a
        // missing emblem. Together they demand exactly one for each pair: 4 elements and 3
        // rarities would need 12 emblems.
        std::set<std::pair<DamageType, RarityType>> emblems;
        for (const auto& [id, emblem] : _config.Inventory->Emblems) {
            Expect(emblems.insert({emblem->Element, emblem->Rarity}).second, "inventory.emblems[" + id.ToString() + "]",
                "has the element and rarity of another one");
        }
        for (const DamageType element : LogicConfiguration::AllDamageTypes()) {
            for (const EnumInfo::Member& rarity : EnumInfoOf(RarityType()).Members()) {
                Expect(emblems.contains({element, RarityType(rarity.Value)}), "inventory.emblems",
                    "lack one for " + ToText(element) + " and " + rarity.Name);
            }
        }
    }

    void CheckReward(const RewardConfiguration& reward, const std::string& place)
    {
        const auto& pools = _config.Rewards->RewardPools;
        // An empty pool id means that the reward gives nothing of that kind. An id that is set
        // names an existing pool, as CheckId has run before.
        if (reward.EmblemPoolId)
            CheckWeights(
                place, pools[reward.EmblemPoolId]->EmblemAmount, pools[reward.EmblemPoolId]->EmblemRarityWeights);
        if (reward.CardPackTokenPoolId) {
            const auto& pool = pools[reward.CardPackTokenPoolId];
            CheckWeights(place, pool->CardPackTokenAmount, pool->CardPackTokenRarityWeights);
        }
        // Without a pool, or with neither towers nor monsters to give, no card is drawn and the
        // weights don't matter.
        if (!reward.CardPoolId || !(reward.GiveTowers || reward.GiveMonsters))
            return;
        const auto& pool = pools[reward.CardPoolId];
        CheckWeights(place, pool->CardAmount, pool->CardRarityWeights);
        // The weights are shifted by one against the rarities: index 1 belongs to RarityType(0),
        // and index 0 to no rarity, which is why the loop starts at 1. A rarity with weight 0 is
        // never drawn and needs no card; any other needs one for every element of the reward.
        for (int i = 1; i < pool->CardRarityWeights.Count(); ++i) {
            for (const DamageType element : reward.EffectiveCardElements()) {
                const RarityType rarity = RarityType(i - 1);
                Expect(pool->CardRarityWeights[i] <= Fix::Zero || HasCard(rarity, element, reward.GiveTowers), place,
                    "can draw a card that is not there: " + ToText(rarity) + " and " + ToText(element));
            }
        }
    }

    void CheckWeights(const std::string& place, int amount, const List<Fix>& weights)
    {
        Fix total;
        for (const Fix weight : weights)
            total = total + weight;
        // A pool that draws nothing may leave its weights at 0.
        Expect(amount <= 0 || total > Fix::Zero, place, "draws from a pool whose weights are all 0");
    }

    /// Monsters are only given to players who have unlocked duels, so a reward with towers must be able to give one.
    bool HasCard(RarityType rarity, DamageType element, bool isTower) const
    {
        const auto isIt
            = [&](const auto& card) { return card->Rarity == rarity && card->MonsterDamageType == element; };
        return isTower ? GLH::Any(_config.Battle->Towers.Values(), isIt)
                       : GLH::Any(_config.Battle->Monsters.Values(), isIt);
    }

    void CheckCardPackRoll(const CardPackRollConfiguration& roll, const std::string& place)
    {
        // One tower with a weight above 0 is enough. A roll that could only bring monsters is
        // refused.
        Expect(GLH::Any(_config.Battle->Towers.Values(),
                   [&](const auto& tower) {
                       return roll.GetBucketWeight({CardType::Tower, tower->Rarity, tower->MonsterDamageType}) > 0;
                   }),
            place, "has no tower to draw");
    }

    void CheckFusion()
    {
        const FusionConfiguration& fusion = *_config.FusionConfiguration;
        const int rarities = int(EnumInfoOf(RarityType()).Members().size());
        // An odd count such as 3 leaves a remainder and is refused. 0 would pass here but is
        // caught by AboveZero.
        Expect(fusion.SingleFusionCardCount % 2 == 0 && fusion.BatchFusionCardCount % 2 == 0, "fusionConfiguration",
            "must take cards in pairs");
        for (const List<Fix>* byRarity :
            {&fusion.UpgradeProbabilityByRarity, &fusion.RerollProbabilityByRarity, &fusion.RarityDeltaModifier})
            Expect(byRarity->Count() == rarities, "fusionConfiguration", "must have a chance for each rarity");
        // Unlike the lists above, the bonuses may be absent altogether, so null is tested before
        // the count.
        Expect(fusion.BonusRewardsByRarity && fusion.BonusRewardsByRarity->Count() == rarities, "fusionConfiguration",
            "must have a bonus for each rarity");
    }

    void CheckPvp()
    {
        const PvpConfiguration& pvp = *_config.Pvp;
        int monsters = 0;
        // Each card of the monster deck has its place in one wave: sizes of 2, 3 and 3 need a deck
        // of 8.
        for (const int size : pvp.WaveSizes)
            monsters += size;
        Expect(monsters == _config.Battle->MonsterDeckSize, "pvp.waveSizes", "must add up to the monster deck");
        Expect(pvp.WaveMonsterHealthMultiplier.Count() == pvp.WaveSizes.Count(), "pvp.waveMonsterHealthMultiplier",
            "must have a factor for each wave");
        // Taken in the order in which the dictionary yields the tiers, not sorted, because that
        // order is part of what is checked.
        std::vector<int> trophies;
        for (const auto& tier : pvp.Tiers.Values())
            trophies.push_back(tier->MinTrophies);
        ExpectRising(trophies, "pvp.tiers");
        std::vector<int> power;
        for (const auto& tier : pvp.MonsterLoot->RewardTiers)
            power.push_back(tier->MinPower);
        ExpectRising(power, "pvp.monsterLoot.rewardTiers");
    }

    void ExpectRising(const std::vector<int>& values, const std::string& place)
    {
        // Searches for a neighbour that is not greater than the one before it; finding none means
        // a strict rise. 0, 100, 250 passes, while 0, 100, 100 fails.
        const bool isRising = std::adjacent_find(values.begin(), values.end(), std::greater_equal<>()) == values.end();
        // Emptiness is tested before the first value is read. Starting at 0 makes sure that a
        // player with nothing yet falls into a tier.
        Expect(!values.empty() && values.front() == 0 && isRising, place, "must rise, from 0");
    }

    void CheckShop()
    {
        for (const auto& [id, product] : _config.Shop->Products) {
            // Comparing the two answers demands that exactly one holds: a product with both prices
            // is refused, and so is one with neither.
            Expect((product->GemPrice > 0) != (product->DollarValue > 0), "shop.products[" + id.ToString() + "]",
                "must cost either gems or money");
            // Null for products that are no card packs, to which the rule about tokens doesn't
            // apply.
            const auto pack = product.As<CardPackProductDefinition>();
            Expect(!product->IsRealMoneyProduct() || !pack || pack->Token == CurrencyType::None,
                "shop.products[" + id.ToString() + "]", "must cost money, not tokens");
            Expect(product->GetProductType() != ProductType::Bag || product->IsRealMoneyProduct(),
                "shop.products[" + id.ToString() + "]", "is a bag and must have a dollarValue");
        }
        for (const ProductDefinitionId& id : _config.Shop->ShopProductPlacements.Keys()) {
            Expect(_config.Shop->Products[id]->GetProductType() != ProductType::Bag,
                "shop.shopProductPlacements[" + id.ToString() + "]", "is a bag, which no tab of the shop shows");
        }
        // Null if the product is no bag, which by itself is a fault; the contents are read only
        // after that test.
        const auto offer = _config.Shop->Products[_config.Shop->StarterOffer->ProductId].As<BagProductDefinition>();
        constexpr int MostCards = 5;
        Expect(offer
                && GLH::All(
                    offer->Contents().Contents, [](const BagEntry& entry) { return bool(entry.Id.AsCardConfigId()); })
                && offer->Contents().Contents.Count() <= MostCards,
            "shop.starterOffer", "must be a bag of one to five cards");
    }

    void CheckAlliances()
    {
        // Only the first wave needs an entry here, while CheckLevel asks ordinary levels for one
        // per wave.
        Expect(!_config.Alliances->HordeSettings->MonsterEnergyByWave.IsEmpty(), "alliances.hordeSettings",
            "must have an energy for the first wave");
    }

    void CheckTutorials()
    {
        const TutorialsConfiguration& tutorials = *_config.Tutorials;
        const auto& battles = tutorials.TutorialBattleConfigByCheckpoint;
        for (const TutorialCheckpointId battle : {TutorialCheckpointId::OnboardingWelcomeBattle,
                 TutorialCheckpointId::OnboardingSecondBattle, TutorialCheckpointId::QuestsBattle})
            Expect(battles.ContainsKey(battle), "tutorials.tutorialBattleConfigByCheckpoint", "lack " + ToText(battle));
        // A missing welcome battle has been reported just above, so here it is merely passed over.
        if (const auto* welcome = battles.TryGetValue(TutorialCheckpointId::OnboardingWelcomeBattle))
            Expect(ShowsMerge(**welcome), "tutorials.tutorialBattleConfigByCheckpoint[0]",
                "must deal the same card first in the first and the third hand, for there the player learns to merge");
        const auto& duel = tutorials.PvpTutorialConfiguration;
        const int deckSize = _config.Battle->MonsterDeckSize;
        // The deck of the player and that of the made-up opponent are held to the same size.
        Expect(duel.InitialMonsterDeck.Count() == deckSize && duel.MockOpponentData->MonsterDeck.Count() == deckSize,
            "tutorials.pvpTutorialConfiguration", "must have full monster decks");
    }

    static bool ShowsMerge(const TutorialBattleConfiguration& battle)
    {
        // Gives -1 when the battle has no deck data, the hand has no forced cards, or their list
        // is empty. Hands count from 0, so the third one is 2.
        const auto firstCard = [&](int hand) {
            const ForcedCardsData* const cards = battle.DeckData ? battle.DeckData->TryGetForcedCards(hand) : nullptr;
            return cards && !cards->CardIndexes.IsEmpty() ? cards->CardIndexes.First() : -1;
        };
        // The first test matters when both hands have no forced card: -1 equals -1, and that would
        // otherwise pass as a match.
        return firstCard(0) >= 0 && firstCard(0) == firstCard(2);
    }

    void CheckProfile()
    {
        // The id comes from the constant in the rules, so the check follows when that is changed.
        Expect(_config.Profile->Avatars.ContainsKey(AvatarConfigId(ProfileState::FirstAvatar)), "profile.avatars",
            "lack the one that new players have: " + std::string(ProfileState::FirstAvatar));
        Expect(!_config.Profile->RenameCosts.IsEmpty(), "profile.renameCosts", "must have a cost for the first time");
        Expect(_config.Legal->LegalUrls.ContainsKey(LanguageType::English), "legal.legalUrls", "lack English");
    }

    // Not owned, and not const because Init changes it. It must outlive the checker.
    LogicConfiguration& _config;
    std::vector<std::string> _faults;
    /// The ids by class.
    std::map<std::string_view, std::set<std::string>> _ids;
    // The cache of RaisedDurations; empty until that is first called.
    std::set<int> _raisedDurations;
};

} // namespace

// Initialises the configuration along the way if the first stages find nothing, so pass one that
// has not been initialised yet. Each call uses a new Checker, and nothing is carried over from one
// call to the next.
std::vector<std::string> FindFaults(LogicConfiguration& config)
{
    return Checker(config).Run();
}

} // namespace Authoring
