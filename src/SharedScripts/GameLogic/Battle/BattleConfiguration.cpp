/*
 * Holds the battle records, derives values from them and answers questions about cards.
 * GetJsonInfo describes what is read; Init then prepares battlefields, damage types and towers and
 * computes the corners of the battle area. The lookups turn ids into records of the tables. The
 * ownable cards depend on the time, so their tables are built on demand and kept until a time
 * outside their span is asked for.
 */
#include "GameLogic/Battle/BattleConfiguration.h"

#include "GameLogic/Battle/BattlefieldConfiguration.h"
#include "GameLogic/Battle/DamageTypeConfiguration.h"
#include "GameLogic/Battle/DangerAreaConfiguration.h"
#include "GameLogic/Battle/JokerConfiguration.h"
#include "GameLogic/Battle/TargetingConfiguration.h"
#include "GameLogic/Monsters/MonsterConfiguration.h"
#include "GameLogic/Monsters/MonsterPropertyConfiguration.h"
#include "GameLogic/Spells/SpellConfiguration.h"
#include "GameLogic/Spells/SpellsConfiguration.h"
#include "GameLogic/StatusEffects/StatusEffectConfiguration.h"
#include "GameLogic/Towers/TowerConfiguration.h"
#include "GameLogic/Towers/TowerPropertyConfiguration.h"
#include "GameLogic/Weapons/BottleLikeWeapon.h"
#include "Support/GLH.h"
#include "Support/Json/JsonInfo.h"

#include <mutex>

namespace GameLogic {

// Has to run after the records are read and before the corners are used, since BattleBoundariesMin
// and BattleBoundariesMax have no JSON entry.
void BattleConfiguration::Init(const LogicConfiguration& logicConfig)
{
    for (const auto& battlefield : Battlefields.Values())
        battlefield->Init();
    DamageTypeConfiguration->Init();
    // The position is the centre, so each corner lies half the size away. A centre of (10, 5) with
    // width 20 and height 8 gives corners (0, 1) and (20, 9).
    const FixVector2 half = FixVector2(BattleBoundariesWidth, BattleBoundariesHeight) / 2;
    BattleBoundariesMin = BattleBoundariesPosition - half;
    BattleBoundariesMax = BattleBoundariesPosition + half;
    for (const auto& tower : Towers.Values())
        tower->Init(logicConfig);
}

// Passes the whole configuration on, so that towers and weapons can be checked against records
// outside this class. The other tables aren't visited here.
void BattleConfiguration::Validate(const LogicConfiguration& logicConfig) const
{
    for (const auto& tower : Towers.Values())
        tower->Validate(logicConfig);
    for (const auto& weapon : Weapons.Values())
        weapon->Validate(logicConfig);
}

const Ref<MonsterConfiguration>& BattleConfiguration::GetMonsterConfiguration(const MonsterConfigId& id) const
{
    return GLH::Resolve(id, Monsters);
}

const Ref<TowerConfiguration>& BattleConfiguration::GetTowerConfiguration(const TowerConfigId& id) const
{
    return GLH::Resolve(id, Towers);
}

// The kind of id chooses the table. Spells have none in this class; their cards are in the spells
// configuration.
RarityType BattleConfiguration::GetCardRarity(const CardConfigId& cardConfigId) const
{
    return cardConfigId.Match([&](const MonsterConfigId& id) { return GetMonsterConfiguration(id)->Rarity; },
        [&](const TowerConfigId& id) { return GetTowerConfiguration(id)->Rarity; },
        [&](const SpellConfigId& id) { return GLH::Resolve(id, Spells->Cards)->Rarity; });
}

// Only towers that spawn a weapon are supported; others throw with their type in the message. The
// set holds a single id: the tower's weapon or, if that is bottle-like, the weapon it spawns in
// place of the bottle's own id.
IndexedSet<WeaponConfigId> BattleConfiguration::GetWeaponIdsFromTowerId(const TowerConfigId& towerId) const
{
    const auto tower = GetTowerConfiguration(towerId).As<WeaponSpawningTowerConfiguration>();
    if (!tower)
        throw GameLogicException("Unsupported tower type " + ToText(GetTowerConfiguration(towerId)->GetTowerType()));
    const auto bottle = GLH::Resolve(tower->WeaponId, Weapons).As<BottleLikeWeaponConfiguration>();
    return {bottle ? bottle->SpawnedWeaponConfigId : tower->WeaponId};
}

// Returns the cards that pass canBeOwned and whose date has come, with the span of time for which
// that answer stays the same. The cache holds one such answer and is checked by time alone, so the
// table of cards must be complete before the first call and not change later.
template <typename Table, typename CanBeOwned>
Ref<const Table> BattleConfiguration::FindOwnable(
    const Table& cards, OwnableCards<Table>& cache, int64_t time, CanBeOwned canBeOwned)
{
    // A server may play for several players at once by one configuration.
    static std::mutex lock;
    // Held until the return, because the cache is replaced before its table is filled and no other
    // thread may see it half full. The mutex is static, so all configurations share it, but
    // monsters and towers each have their own copy of this template and so their own mutex.
    std::scoped_lock guard(lock);
    // The start of the span belongs to it and the end doesn't, because a card counts from the very
    // second of its date.
    if (cache.Cards && cache.MinTime <= time && time < cache.MaxTime)
        return cache.Cards;
    // A new table instead of the old one refilled, since earlier callers may still be reading
    // that.
    const Ref<Table> ownable = New<Table>();
    cache = {ownable, 0, INT64_MAX};
    for (const auto& [id, card] : cards) {
        // Skipped before the dates are looked at, so a card that can't be owned never shortens the
        // span.
        if (!canBeOwned(*card))
            continue;
        // The latest date that has passed starts the span and the nearest one to come ends it.
        // With dates 100, 200 and 300, time 250 gives the first two cards for 200 to 299; at 300
        // the table is built anew. If no date lies ahead, the end stays at INT64_MAX.
        if (time >= card->CanBeReceivedDate) {
            cache.MinTime = std::max(cache.MinTime, card->CanBeReceivedDate);
            ownable->Add(id, card);
        } else {
            cache.MaxTime = std::min(cache.MaxTime, card->CanBeReceivedDate);
        }
    }
    return ownable;
}

// Monsters without PvpDetails can't be owned, whatever their date.
Ref<const BattleConfiguration::MonsterTable> BattleConfiguration::GetOwnableMonsters(int64_t time) const
{
    return FindOwnable(
        Monsters, _ownableMonsters, time, [](const MonsterConfiguration& monster) { return bool(monster.PvpDetails); });
}

// Every tower can be owned, so only its date counts.
Ref<const BattleConfiguration::TowerTable> BattleConfiguration::GetOwnableTowers(int64_t time) const
{
    return FindOwnable(Towers, _ownableTowers, time, [](const TowerConfiguration&) { return true; });
}

// MappedBy names the member of a record that serves as its key in the table: "category" for the
// monster categories, "id" for the other tables. The fields derived in Init and the caches of
// ownable cards are left out, as they follow from the rest.
JsonInfo BattleConfiguration::GetJsonInfo()
{
    using Battle = BattleConfiguration;
    return Describe<Battle>("BattleConfiguration")
        .Member("towerDeckSize", &Battle::TowerDeckSize)
        .Member("monsterDeckSize", &Battle::MonsterDeckSize)
        .Member("handSize", &Battle::HandSize)
        .Member("startingEnergy", &Battle::StartingEnergy)
        .Member("maxEnergy", &Battle::MaxEnergy)
        .Member("energyPerTick", &Battle::EnergyPerTick)
        .Member("startingLives", &Battle::StartingLives)
        .Member("maxLevelBattleDurationSeconds", &Battle::MaxLevelBattleDurationSeconds)
        .Member("maxPvpBattleDurationSeconds", &Battle::MaxPvpBattleDurationSeconds)
        .Member("outOfTimeReaperDurationSeconds", &Battle::OutOfTimeReaperDurationSeconds)
        .Member("castleRadius", &Battle::CastleRadius)
        .Member("castlePushShieldRadius", &Battle::CastlePushShieldRadius)
        .Member("defaultPushSpeedDecay", &Battle::DefaultPushSpeedDecay)
        .Member("waypointAlmostReachedRadius", &Battle::WaypointAlmostReachedRadius)
        .Member("waypointReachedRadius", &Battle::WaypointReachedRadius)
        .Member("battleBoundariesPosition", &Battle::BattleBoundariesPosition)
        .Member("battleBoundariesWidth", &Battle::BattleBoundariesWidth)
        .Member("battleBoundariesHeight", &Battle::BattleBoundariesHeight)
        .Member("discardHandEnabled", &Battle::DiscardHandEnabled)
        .Member("discardHandLevelUnlocked", &Battle::DiscardHandLevelUnlocked)
        .Member("energyRetainedOnDiscard", &Battle::EnergyRetainedOnDiscard)
        .Member("minionInvulnerabilityTicks", &Battle::MinionInvulnerabilityTicks)
        .Member("minMinionSpawningWaypointDistanceFromCastle", &Battle::MinMinionSpawningWaypointDistanceFromCastle)
        .Member("maxTowerMergeRank", &Battle::MaxTowerMergeRank)
        .Member("monsterColliderSizeMultiplier", &Battle::MonsterColliderSizeMultiplier)
        .Member("monsterEnergyByWave", &Battle::MonsterEnergyByWave)
        .Member("damageTypeConfiguration", &Battle::DamageTypeConfiguration)
        .Member("spells", &Battle::Spells)
        .Member("towerSkillConfiguration", &Battle::TowerSkillConfiguration)
        .Member("jokers", &Battle::Jokers)
        .Member("monsters", &Battle::Monsters, MappedBy("id"))
        .Member("towers", &Battle::Towers, MappedBy("id"))
        .Member("towerProperties", &Battle::TowerProperties, MappedBy("id"))
        .Member("weapons", &Battle::Weapons, MappedBy("id"))
        .Member("dangerAreas", &Battle::DangerAreas, MappedBy("id"))
        .Member("statusEffects", &Battle::StatusEffects, MappedBy("id"))
        .Member("targetingConfigurations", &Battle::TargetingConfigurations, MappedBy("id"))
        .Member("monsterProperties", &Battle::MonsterProperties, MappedBy("id"))
        .Member("monsterCategoryConfigurations", &Battle::MonsterCategoryConfigurations, MappedBy("category"))
        .Member("battlefields", &Battle::Battlefields, MappedBy("id"));
}

} // namespace GameLogic
