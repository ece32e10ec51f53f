#include "ConfigurationCheck.h"

#include "GameLogic/Alliance/AllianceConfiguration.h"
#include "GameLogic/Alliance/HordeConfiguration.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/BattlefieldConfiguration.h"
#include "GameLogic/Battle/JokerConfiguration.h"
#include "GameLogic/Cards/CardLevelUpConfiguration.h"
#include "GameLogic/Items/InventoryConfiguration.h"
#include "GameLogic/Levels/LevelConfiguration.h"
#include "GameLogic/Levels/MonsterWaveConfiguration.h"
#include "GameLogic/Monsters/MonsterConfiguration.h"
#include "GameLogic/ProgressionConfiguration.h"
#include "GameLogic/Pvp/MonsterLootChestConfiguration.h"
#include "GameLogic/Pvp/PvpConfiguration.h"
#include "GameLogic/Quests/QuestConfiguration.h"
#include "GameLogic/Quests/QuestsConfiguration.h"
#include "GameLogic/Rewards/RewardConfiguration.h"
#include "GameLogic/Rewards/RewardsConfiguration.h"
#include "GameLogic/Shop/ProductDefinition.h"
#include "GameLogic/Shop/ProductPlacement.h"
#include "GameLogic/Shop/ShopConfiguration.h"
#include "GameLogic/Spells/SpellConfiguration.h"
#include "GameLogic/Spells/SpellsConfiguration.h"
#include "GameLogic/StatusEffects/StatusEffectConfiguration.h"
#include "GameLogic/Towers/TowerConfiguration.h"
#include "GameLogic/Tutorials/TutorialsConfiguration.h"
#include "GameLogic/Weapons/WeaponConfiguration.h"
#include "Support/Json/JsonHandler.h"
#include "Support/Json/ValueWriter.h"

#include <fstream>
#include <map>
#include <set>
#include <sstream>

namespace Authoring {

using namespace GameLogic;

namespace {

class Checker {
public:
    explicit Checker(const LogicConfiguration& config) : _config(config) { }

    std::vector<std::string> Run()
    {
        _collectsIds = true;
        Walk(ValueTypeOf<LogicConfiguration>, &_config, "");
        _collectsIds = false;
        Walk(ValueTypeOf<LogicConfiguration>, &_config, "");
        if (!_faults.empty())
            return _faults; // What follows looks ids up.
        CheckBattle();
        CheckBattlefields();
        CheckTowers();
        CheckSpells();
        CheckProgression();
        CheckQuests();
        CheckPvp();
        CheckShop();
        CheckTutorials();
        return _faults;
    }

private:
    void Expect(bool holds, const std::string& place, const std::string& otherwise)
    {
        if (!holds)
            _faults.push_back(place + " " + otherwise);
    }

    // ---- Every record, whatever its class

    void Walk(const ValueType& type, const void* value, const std::string& place)
    {
        switch (type.Kind) {
        case ValueKind::ConfigId:
            return VisitId(type, *static_cast<const ConfigId*>(value), place);
        case ValueKind::List:
        case ValueKind::Dictionary: {
            const ItemSpan items = type.Items(value);
            for (size_t i = 0; i < items.Count; ++i) {
                const char* const item = items.Data + i * items.Stride;
                std::string name = std::to_string(i);
                if (type.Kind == ValueKind::Dictionary && type.Key->Kind == ValueKind::ConfigId)
                    name = reinterpret_cast<const ConfigId*>(item)->ToString();
                Walk(*type.Element, item + type.ValueOffset, place + "[" + name + "]");
            }
            return;
        }
        case ValueKind::Reference:
        case ValueKind::Optional:
            if (const void* const target = type.Target(value))
                Walk(*type.Element, target, place);
            return;
        case ValueKind::Record:
            return WalkRecord(type.Info().ConcreteInfo(value), value, place);
        default:
            return;
        }
    }

    void WalkRecord(const JsonInfo& info, const void* record, const std::string& place)
    {
        if (!_collectsIds)
            CheckRecord(info, record, place);
        for (const JsonFieldInfo& field : info.Fields) {
            VisitField(field, record, [&](const void* value) {
                Walk(*field.Type, value, (place.empty() ? "" : place + ".") + std::string(field.Name));
            });
        }
    }

    void VisitId(const ValueType& type, const ConfigId& id, const std::string& place)
    {
        const std::string kind(type.ClassName);
        // A record's own id; quest slots are named by the rotations alone.
        if (_collectsIds && (place.ends_with(".id") || place.ends_with(".slotId")))
            _ids[kind].insert(id.ToString());
        if (!_collectsIds && id && !_ids[kind].contains(id.ToString()))
            Expect(false, place, "names " + id.ToString() + ", which no " + kind + " is");
    }

    void CheckRecord(const JsonInfo& info, const void* record, const std::string& place)
    {
        const std::string_view name = info.ClassName;
        if (name.ends_with("RewardConfiguration") && info.Find("cardPoolId"))
            _rewards.emplace_back(place, static_cast<const RewardConfiguration*>(record));
        if (name.ends_with("LevelConfiguration"))
            CheckLevel(*static_cast<const LevelConfiguration*>(record), place);
        if (name == "MonsterGroupFormation")
            CheckAboveZero(info, record, place, {"width"});
        if (name == "TimedResourceConfiguration")
            CheckAboveZero(info, record, place, {"productionIntervalSeconds"});
        if (name.ends_with("WeaponConfiguration")) {
            CheckAboveZero(info, record, place,
                {"damageIntervalTicks", "ticksToTargetPosition", "ticksToMaxRange", "linearPeriod", "angularPeriod",
                    "launchSpeed", "normalSpeed", "attackingSpeed", "randomDestinationTicks", "growingTimeTicks",
                    "timeToTeleportTicks", "lifetimeTicks", "size", "attackingTicks"});
        }
        if (name.ends_with("StatusEffectAttributeConfiguration"))
            CheckStatusEffect(info, record, place);
    }

    /// Of the members with these names, those that the class has.
    void CheckAboveZero(
        const JsonInfo& info, const void* record, const std::string& place, std::initializer_list<const char*> names)
    {
        for (const char* name : names) {
            const JsonFieldInfo* const field = info.Find(name);
            if (field)
                Expect(SmallestOf(*field, record) > Fix::Zero, place, std::string(name) + " must be above 0");
        }
    }

    /// A number, or the smallest value that a number takes as the tower is merged.
    Fix SmallestOf(const JsonFieldInfo& field, const void* record) const
    {
        const void* const value = field.In(record);
        if (field.Type->Kind == ValueKind::Int32)
            return Fix::FromInt(*static_cast<const int*>(value));
        if (field.Type->Kind == ValueKind::Fix)
            return *static_cast<const Fix*>(value);
        Fix smallest = Fix::MaxValue;
        for (int rank = 0; rank < _config.Battle->MaxTowerMergeRank; ++rank) {
            smallest = Fix::Min(smallest,
                field.Type == &ValueTypeOf<IntMergeRankStat>
                    ? Fix::FromInt(static_cast<const IntMergeRankStat*>(value)->Compute(rank))
                    : static_cast<const FixMergeRankStat*>(value)->Compute(rank));
        }
        return smallest;
    }

    void CheckLevel(const LevelConfiguration& level, const std::string& place)
    {
        const int paths = _config.Battle->Battlefields[level.BattlefieldId]->Paths.Count();
        Expect(!level.Waves.IsEmpty(), place, "has no waves");
        for (int i = 0; i < level.Waves.Count(); ++i) {
            const MonsterWaveConfiguration& wave = *level.Waves[i];
            const std::string where = place + ".waves[" + std::to_string(i) + "]";
            Expect(wave.GroupsByPath.Count() <= paths, where, "has monsters for more paths than the battlefield");
            int created = 0;
            for (const auto& groups : wave.GroupsByPath) {
                for (const MonsterGroupConfiguration& group : groups) {
                    const Fix amount
                        = level.MonsterAmountMultiplier * wave.MonsterAmountMultiplier * group.MonsterAmountMultiplier;
                    created += _config.Battle->GetMonsterConfiguration(group.MonsterId)->GetAmount(amount, false);
                }
            }
            Expect(created > 0, where, "has no monster");
            // The count is rounded in another order; a monster that never comes would keep the wave from ending.
            Expect(wave.MonstersCount <= created, where,
                "waits for " + std::to_string(wave.MonstersCount) + " monsters, of which " + std::to_string(created)
                    + " come");
        }
    }

    void CheckStatusEffect(const JsonInfo& info, const void* record, const std::string& place)
    {
        const JsonFieldInfo* const interval = info.Find("damageIntervalTicks");
        if (!interval)
            return;
        const int ticks = *static_cast<const int*>(interval->In(record));
        Expect(ticks > 0, place, "damageIntervalTicks must be above 0");
        const auto& effect = *static_cast<const StatusEffectAttributeConfiguration*>(record);
        if (ticks <= 0 || !effect.DurationTicks)
            return;
        for (int rank = 0; rank < _config.Battle->MaxTowerMergeRank; ++rank) {
            const int duration = effect.DurationTicks->Compute(rank);
            for (const int added : RaisedDurations()) {
                if ((duration + added) % ticks == 0)
                    continue;
                return Expect(false, place,
                    "lasts " + std::to_string(duration + added) + " ticks, which is no multiple of its interval");
            }
        }
    }

    /// By how much card levels make status effects last longer.
    const std::set<int>& RaisedDurations()
    {
        if (!_raisedDurations.empty())
            return _raisedDurations;
        _raisedDurations.insert(0);
        const CardLevelUpConfiguration& levelUp = *_config.Progression->CardLevelUp;
        for (const auto& tower : _config.Battle->Towers.Values()) {
            for (int level = 1; level <= levelUp.GetMaxLevel(tower->Rarity); ++level) {
                _raisedDurations.insert(Fix::FloorToInt(
                    levelUp.GetFixStatLevelIncrease(tower->LevelStatIncreases, StatType::StatusDuration, level)));
            }
        }
        return _raisedDurations;
    }

    // ---- One subject after the other

    void CheckBattle()
    {
        const BattleConfiguration& battle = *_config.Battle;
        Expect(battle.MaxEnergy > Fix::Zero && battle.EnergyPerTick > Fix::Zero, "battle.energyPerTick",
            "and the most energy must be above 0");
        // Monsters on the outer lanes end up to 1.2 beside the castle and must still touch it.
        for (const auto& category : battle.MonsterCategoryConfigurations.Values()) {
            const Fix reach = battle.CastleRadius + category->Size * battle.MonsterColliderSizeMultiplier / 2;
            Expect(reach > Fix::Ratio10(13), "battle.castleRadius",
                "is so small that " + ToText(category->Category) + " monsters circle the castle for ever");
        }
        for (const DamageType element : LogicConfiguration::AllDamageTypes()) {
            for (const EnumInfo::Member& rarity : EnumInfoOf(RarityType()).Members()) {
                bool isThere = false;
                for (const auto& emblem : _config.Inventory->Emblems.Values())
                    isThere |= emblem->Element == element && emblem->Rarity == RarityType(rarity.Value);
                Expect(isThere, "inventory.emblems", "lack one for " + ToText(element) + " and " + rarity.Name);
            }
        }
        for (const auto& [place, reward] : _rewards)
            CheckReward(place, *reward);
    }

    void CheckReward(const std::string& place, const RewardConfiguration& reward)
    {
        const auto& pools = _config.Rewards->RewardPools;
        if (reward.EmblemPoolId)
            CheckWeights(
                place, pools[reward.EmblemPoolId]->EmblemAmount, pools[reward.EmblemPoolId]->EmblemRarityWeights);
        if (reward.CardPackTokenPoolId) {
            const auto& pool = pools[reward.CardPackTokenPoolId];
            CheckWeights(place, pool->CardPackTokenAmount, pool->CardPackTokenRarityWeights);
        }
        if (!reward.CardPoolId || !(reward.GiveTowers || reward.GiveMonsters))
            return;
        const auto& pool = pools[reward.CardPoolId];
        CheckWeights(place, pool->CardAmount, pool->CardRarityWeights);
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
        Expect(amount <= 0 || total > Fix::Zero, place, "draws from a pool whose weights are all 0");
    }

    /// Monsters can be given only to those who duel, so where towers are given, there must be a tower.
    bool HasCard(RarityType rarity, DamageType element, bool isTower) const
    {
        for (const auto& tower : _config.Battle->Towers.Values()) {
            if (isTower && tower->Rarity == rarity && tower->MonsterDamageType == element)
                return true;
        }
        for (const auto& monster : _config.Battle->Monsters.Values()) {
            if (!isTower && monster->PvpDetails && monster->Rarity == rarity && monster->MonsterDamageType == element)
                return true;
        }
        return false;
    }

    void CheckBattlefields()
    {
        for (const auto& [id, field] : _config.Battle->Battlefields) {
            const std::string place = "battle.battlefields[" + id.ToString() + "]";
            Expect(!field->Paths.IsEmpty() && field->Paths.Count() <= 3, place, "must have one to three paths");
            Expect(field->TowerSlots.Count() >= 8 && field->TowerSlots.Count() <= 12, place, "must have 8 to 12 slots");
            for (const List<FixVector2>& path : field->Paths) {
                Expect(path.Count() > 1 && path.Last() == FixVector2::Zero, place, "has a path that misses the castle");
                for (int i = 1; i < path.Count(); ++i) {
                    Expect(FixVector2::DistanceSquared(path[i - 1], path[i]) >= Fix::One, place,
                        "has a stretch of road shorter than 1");
                }
            }
        }
    }

    void CheckTowers()
    {
        const CardLevelUpConfiguration& levelUp = *_config.Progression->CardLevelUp;
        for (const auto& [id, tower] : _config.Battle->Towers) {
            Expect(levelUp.GetFixStatLevelIncrease(tower->LevelStatIncreases, StatType::Damage, 1) == Fix::One,
                "battle.towers[" + id.ToString() + "]", "must raise Damage by level, with factor 1 at level 1");
        }
        const RarityType lowest = _config.Battle->Jokers->MinimumJokerRarity;
        int candidates = 0;
        for (const auto& tower : _config.Battle->Towers.Values())
            candidates += tower->Rarity == lowest;
        Expect(candidates > _config.Battle->TowerDeckSize, "battle.towers",
            "must be more of rarity " + ToText(lowest) + " than a deck holds, or jokers run out");
    }

    void CheckSpells()
    {
        static const std::set<WeaponType> WithoutTarget {WeaponType::AreaOfEffect, WeaponType::HailstormLike};
        for (const auto& [id, spell] : _config.Battle->Spells->Cards) {
            const auto& weapon = _config.Battle->Weapons[static_cast<const WeaponSpellConfiguration&>(*spell).WeaponId];
            Expect(WithoutTarget.contains(weapon->GetWeaponType()), "battle.spells.cards[" + id.ToString() + "]",
                "has a weapon that needs a target");
        }
    }

    void CheckProgression()
    {
        const ProgressionConfiguration& progression = *_config.Progression;
        for (const EnumInfo::Member& rarity : EnumInfoOf(RarityType()).Members()) {
            int costs = 0;
            for (const auto& cost : progression.CardLevelUp->LevelUpCosts)
                costs += cost->Rarity == RarityType(rarity.Value);
            Expect(costs > 0, "progression.cardLevelUp", "has no costs for " + rarity.Name);
        }
        int last = -1;
        for (const auto& milestone : progression.MilestoneRewards) {
            const std::string place = "progression.milestoneRewards[" + milestone->LevelId.ToString() + "]";
            Expect(progression.MainLevels.ContainsKey(milestone->LevelId), place, "is no main level");
            Expect(milestone->LevelIndex > last && (last >= 0 || milestone->LevelIndex <= 1), place,
                "must come later than the one before, the first at one of the first two levels");
            last = milestone->LevelIndex;
        }
        for (const CardConfigId& card : progression.StartingCards)
            Expect(bool(card.AsTowerConfigId()), "progression.startingCards", "must be towers");
    }

    void CheckQuests()
    {
        std::set<std::string> products;
        for (const auto& rotation : _config.Quests->QuestRotations) {
            const std::string place = "quests.questRotations[" + rotation->SlotId.ToString() + "]";
            constexpr int64_t FarFuture = 4'000'000'000;
            Expect(rotation->QuestDuration > 0 && rotation->GetCurrentOrNextQuest(FarFuture), place,
                "must have quests and a duration above 0");
        }
        for (const auto& [id, quest] : _config.Quests->Quests) {
            const std::string place = "quests.quests[" + id.ToString() + "]";
            Expect(!quest->Levels.IsEmpty(), place, "has no levels");
            if (quest->AssociatedProduct) {
                Expect(products.insert(quest->AssociatedProduct->ProductId.ToString()).second, place,
                    "sells what another quest sells");
            }
        }
    }

    void CheckPvp()
    {
        const PvpConfiguration& pvp = *_config.Pvp;
        int monsters = 0;
        for (const int size : pvp.WaveSizes)
            monsters += size;
        Expect(monsters == _config.Battle->MonsterDeckSize, "pvp.waveSizes", "must add up to the monster deck");
        int last = -1;
        for (const auto& [id, tier] : pvp.Tiers) {
            Expect(last < 0 ? tier->MinTrophies == 0 : tier->MinTrophies > last, "pvp.tiers[" + id.ToString() + "]",
                "must rise, from 0");
            last = tier->MinTrophies;
        }
        last = -1;
        for (const auto& tier : pvp.MonsterLoot->RewardTiers) {
            Expect(last < 0 ? tier->MinPower == 0 : tier->MinPower > last, "pvp.monsterLoot.rewardTiers",
                "must rise, from 0");
            last = tier->MinPower;
        }
    }

    void CheckShop()
    {
        const auto& offer = _config.Shop->Products[_config.Shop->StarterOffer->ProductId];
        Expect(offer->GetProductType() == ProductType::Bag, "shop.starterOffer", "must be a bag");
    }

    void CheckTutorials()
    {
        const auto& deck = _config.Tutorials->PvpTutorialConfiguration.InitialMonsterDeck;
        Expect(deck.Count() == _config.Battle->MonsterDeckSize, "tutorials.pvpTutorialConfiguration",
            "must begin with a full monster deck");
    }

    const LogicConfiguration& _config;
    std::vector<std::string> _faults;
    bool _collectsIds = false;
    std::map<std::string, std::set<std::string>> _ids;
    std::vector<std::pair<std::string, const RewardConfiguration*>> _rewards;
    std::set<int> _raisedDurations;
};

} // namespace

std::vector<std::string> FindFaults(const LogicConfiguration& config)
{
    return Checker(config).Run();
}

std::string FileWith(const std::vector<std::filesystem::path>& files, const std::string& place)
{
    for (const auto& file : files) {
        std::ostringstream text;
        text << std::ifstream(file).rdbuf();
        const JsonDocument document = ParseJson(text.str());
        const JsonValue* node = &document;
        for (size_t start = 0; node && start < place.size();) {
            const size_t end = std::min(place.find_first_of(".[ ", start), place.size());
            node = FindMember(*node, place.substr(start, end - start));
            if (end == place.size() || place[end] != '.')
                break;
            start = end + 1;
        }
        if (node)
            return file.filename().string();
    }
    return "";
}

} // namespace Authoring
