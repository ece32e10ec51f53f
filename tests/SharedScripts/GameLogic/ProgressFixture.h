/*
 * Builds a configuration and a game progress for tests of the rules. The constructor fills the
 * configuration part by part on top of what BattleFixture provides, and a derived constructor or a
 * test then adjusts it. The first call of Progress() initialises the configuration and creates the
 * progress with a fixed time and seed, so changes that the start depends on must come before it.
 * Later calls return the same progress.
 */
#pragma once

#include "Battle/BattleFixture.h"
#include "GameLogic/Alliance/AllianceConfiguration.h"
#include "GameLogic/Alliance/HordeConfiguration.h"
#include "GameLogic/Battle/JokerConfiguration.h"
#include "GameLogic/Fusion/FusionConfiguration.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Items/InventoryConfiguration.h"
#include "GameLogic/Items/TimedResourceConfiguration.h"
#include "GameLogic/LegalConfiguration.h"
#include "GameLogic/Levels/LevelConfiguration.h"
#include "GameLogic/Profile/ProfileConfiguration.h"
#include "GameLogic/Pvp/MonsterLootChestConfiguration.h"
#include "GameLogic/Pvp/PvpConfiguration.h"
#include "GameLogic/Quests/QuestsConfiguration.h"
#include "GameLogic/Rewards/RewardConfiguration.h"
#include "GameLogic/Rewards/RewardsConfiguration.h"
#include "GameLogic/SchedulesGlobalConfiguration.h"
#include "GameLogic/Shop/ShopConfiguration.h"
#include "GameLogic/Spells/SpellsConfiguration.h"
#include "GameLogic/Towers/TowerConfiguration.h"
#include "GameLogic/Tutorials/TutorialsConfiguration.h"
#include "GameLogic/Weapons/ArrowLikeWeapon.h"

namespace GameLogic {

/// A new player's progress on a configuration that is just large enough for every rule. A test changes the
/// configuration first; the progress begins when it is first asked for.
///
/// Decks hold three towers or two monsters. There are the towers "t1" to "t6", of which the player begins with the
/// first three, and the monsters "m1" to "m4"; all are common and of fire, and can be raised twice. There are ten main
/// levels, "main0" to "main9". An emblem is named after its element and rarity: "Fire.Rare".
class ProgressFixture : public BattleFixture {
protected:
    // QuestsTest writes this number out in the JSON of its rotations, so both must change
    // together.
    static constexpr int64_t StartTime = 1'000'000;

    ProgressFixture()
    {
        SetUpCards();
        SetUpProgression();
        SetUpEmblems();
        SetUpPvp();
        Config->Profile = New<ProfileConfiguration>();
        Config->Tutorials = New<TutorialsConfiguration>();
        Config->FusionConfiguration = New<FusionConfiguration>();
        Config->VideoAds = MakeTimedResource();
        Config->Legal = New<LegalConfiguration>();
        Config->SchedulesGlobalConfig = New<SchedulesGlobalConfiguration>();
        Config->Quests = New<QuestsConfiguration>();
        Config->Alliances = New<AllianceConfiguration>();
        Config->Alliances->HordeSettings = New<HordeSettingsConfiguration>();
        Config->Shop = New<ShopConfiguration>();
        Config->Shop->StarterOffer = New<StarterOfferConfiguration>();
        Config->Rewards = New<RewardsConfiguration>();
    }

    // Config->Init runs once, just before the progress is created, so entries added later have not
    // been through it. The fixed seed makes random draws repeat from run to run. The reference is
    // valid as long as the fixture lives.
    GameProgress& Progress()
    {
        if (!_progress) {
            Config->Init();
            _progress = std::make_unique<GameProgress>(Config, StartTime, DeterministicRandom::WithSeed(1));
        }
        return *_progress;
    }

    // Makes a new object at each call, so a test can change the video ads without touching the
    // energies.
    static Ref<TimedResourceConfiguration> MakeTimedResource()
    {
        const auto resource = New<TimedResourceConfiguration>();
        resource->ProductionIntervalSeconds = 600;
        return resource;
    }

private:
    void SetUpCards()
    {
        Battle().TowerDeckSize = 3;
        Battle().MonsterDeckSize = 2;
        Battle().Spells = New<SpellsConfiguration>();
        Battle().Jokers = New<JokerConfiguration>();
        const auto weapon = New<ArrowLikeWeaponConfiguration>();
        weapon->Id = WeaponConfigId("arrow");
        weapon->DamageType = DamageType::Fire;
        Battle().Weapons.Add(weapon->Id, weapon);
        for (const char* id : {"t1", "t2", "t3", "t4", "t5", "t6"}) {
            const auto tower = New<ReactiveWeaponSpawningTowerConfiguration>();
            tower->Id = TowerConfigId(id);
            // Towers name their weapon by its id, so the weapon has to be in Battle().Weapons as
            // well.
            tower->WeaponId = weapon->Id;
            Battle().Towers.Add(tower->Id, tower);
        }
        for (const char* id : {"m1", "m2", "m3", "m4"})
            AddMonster(id)->MonsterDamageType = DamageType::Fire;
    }

    void SetUpProgression()
    {
        ProgressionConfiguration& progression = *Config->Progression;
        // These just fill a tower deck of three. They also take the first three card ids, so the
        // first card that a test adds gets id 4, which PvpTest relies on.
        progression.StartingCards = {TowerConfigId("t1"), TowerConfigId("t2"), TowerConfigId("t3")};
        progression.CardLevelUp->Enabled = true;
        // One entry for each step: 100 gold for the first and 200 for the second. Their number is
        // what limits a card to two raises.
        for (const int gold : {100, 200}) {
            const auto cost = New<LevelUpCostConfiguration>();
            cost->GoldCost = gold;
            cost->EmblemCost = {0, 2, 0};
            progression.CardLevelUp->LevelUpCosts.Add(cost);
        }
        // Comes after the loop, so that Init finds the costs complete.
        progression.CardLevelUp->Init();
        // The four energies share one object, so a test that changes the interval of one changes
        // it for the others too.
        progression.PveEnergy = progression.PvpEnergy = progression.QuestEnergy = progression.HordeEnergy
            = MakeTimedResource();
        progression.MaxPveEnergy = progression.MaxPvpEnergy = progression.MaxQuestEnergy = progression.MaxHordeEnergy
            = 10;
        for (int i = 0; i < 10; ++i) {
            const auto level = New<FixedRewardLevelConfiguration>();
            level->Id = LevelConfigId("main" + std::to_string(i));
            progression.MainLevels.Add(level->Id, level);
        }
    }

    void SetUpEmblems()
    {
        Config->Inventory = New<InventoryConfiguration>();
        for (const DamageType element : LogicConfiguration::AllDamageTypes()) {
            // Goes through the members of the enum, so a new rarity gets its emblems without a
            // change here.
            for (const EnumInfo::Member& rarity : EnumInfoOf(RarityType()).Members()) {
                const auto emblem = New<EmblemConfiguration>();
                emblem->Id = EmblemConfigId(ToText(element) + "." + rarity.Name);
                emblem->Element = element;
                emblem->Rarity = RarityType(rarity.Value);
                Config->Inventory->Emblems.Add(emblem->Id, emblem);
            }
        }
    }

    void SetUpPvp()
    {
        Config->Pvp = New<PvpConfiguration>();
        // Two waves of one monster each make up the deck of two. The monster at index 0 keeps its
        // health, and the one at index 1 has it doubled.
        Config->Pvp->WaveSizes = {1, 1};
        Config->Pvp->WaveMonsterHealthMultiplier = {Fix::One, Fix::Two};
        const auto tier = New<PvpTierConfiguration>();
        tier->Id = PvpTierConfigId("tier");
        tier->BattleReward = New<MixedRewardConfiguration>();
        Config->Pvp->Tiers.Add(tier->Id, tier);
        Config->Pvp->MonsterLoot = New<MonsterLootChestConfiguration>();
        Config->Pvp->MonsterLoot->MinCollectSeconds = 60;
        Config->Pvp->MonsterLoot->MaxCollectSeconds = 600;
        // Has no rewards yet. PvpTest fills it as RewardTiers[0], so it has to remain the first.
        const auto lootTier = New<MonsterLootTierConfiguration>();
        lootTier->FullRewards = New<MixedRewardConfiguration>();
        Config->Pvp->MonsterLoot->RewardTiers.Add(lootTier);
    }

    std::unique_ptr<GameProgress> _progress;
};

} // namespace GameLogic
