/*
 * Runs the authoring checks on the rules in content/rules and on tables of texts. The content as
 * it stands must give no fault. A table of cases then damages it: each entry changes a freshly
 * read configuration and names a fault that must be reported. Two more tests write small text
 * tables into a temporary folder and compare the messages about them. As the cases alter real
 * content by id, renaming or rebalancing a record can fail a case here though the check itself
 * still works.
 */
#include "Authoring/AuthoredConfiguration.h"
#include "Authoring/ConfigurationCheck.h"
#include "Authoring/TextCheck.h"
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
#include "GameLogic/ProgressionConfiguration.h"
#include "GameLogic/Pvp/MonsterLootChestConfiguration.h"
#include "GameLogic/Pvp/PvpConfiguration.h"
#include "GameLogic/Quests/QuestConfiguration.h"
#include "GameLogic/Quests/QuestsConfiguration.h"
#include "GameLogic/Rewards/RewardsConfiguration.h"
#include "GameLogic/Shop/ProductDefinition.h"
#include "GameLogic/Shop/ProductPlacement.h"
#include "GameLogic/Shop/ShopConfiguration.h"
#include "GameLogic/Spells/SpellConfiguration.h"
#include "GameLogic/Spells/SpellsConfiguration.h"
#include "GameLogic/StatusEffects/StatusEffectConfiguration.h"
#include "GameLogic/Towers/TowerConfiguration.h"
#include "GameLogic/Towers/TowerPropertyConfiguration.h"
#include "GameLogic/Tutorials/TutorialsConfiguration.h"
#include "GameLogic/Weapons/ArrowLikeWeapon.h"
#include "Support/Text.h"

#include <fstream>
#include <gtest/gtest.h>

using namespace GameLogic;

namespace {

// The path is relative, so the tests must run from the folder that holds content. The list is made
// once, before any test starts, and shared by all of them.
const std::vector<std::filesystem::path> Files = Authoring::JsonFilesIn("content/rules");

// One way to damage the configuration, with the message it must lead to. Fault is only a part of
// the reported line, so it may leave out the end of a long message or the file name at its start.
struct Case {
    const char* Fault;
    // A plain function pointer: the lambdas in the table can capture nothing and get all they need
    // from config.
    void (*Break)(LogicConfiguration& config);
};

BattlefieldConfiguration& Meadow(LogicConfiguration& config)
{
    return *config.Battle->Battlefields[BattlefieldConfigId("meadow")];
}

// Finds main levels only. The levels of quests are kept in their quests and have to be reached
// from there.
FixedRewardLevelConfiguration& Level(LogicConfiguration& config, const char* id)
{
    return *config.Progression->MainLevels[LevelConfigId(id)];
}

// The cast is not checked at run time. It holds only for ids whose tower is a
// WeaponSpawningTowerConfiguration in the content; another kind would be undefined behaviour.
WeaponSpawningTowerConfiguration& Tower(LogicConfiguration& config, const char* id)
{
    return static_cast<WeaponSpawningTowerConfiguration&>(*config.Battle->Towers[TowerConfigId(id)]);
}

// Relies on the bow staying an arrow-like weapon in the content, as this cast is unchecked too.
ArrowLikeWeaponConfiguration& Bow(LogicConfiguration& config)
{
    return static_cast<ArrowLikeWeaponConfiguration&>(*config.Battle->Weapons[WeaponConfigId("bow")]);
}

// Each text starts with the file that FileWith finds for the fault, followed by the path of the
// record and the rule it breaks. A new check gets an entry here with the smallest change that
// breaks its rule.
const Case Cases[] = {
    // Faults that would break the initialisation.
    {"towers.json: battle.towers[bow].weaponId names sword, which no WeaponConfigId is",
        [](auto& config) { Tower(config, "bow").WeaponId = WeaponConfigId("sword"); }},
    {"quests.json: quests.quests[fire].levels[fire_1].id is the id of another record too: level_1",
        [](auto& config) {
            // Only the id inside the record changes; its key in the quest stays fire_1, which is
            // what the path in the message shows. The clash is with a main level, so ids must be
            // unique across quests and main levels together.
            config.Quests->Quests[QuestConfigId("fire")]->Levels.GetAt(0).Value->Id = LevelConfigId("level_1");
        }},
    {"battle.json: battle.monsterCategoryConfigurations lack Boss",
        [](auto& config) { config.Battle->MonsterCategoryConfigurations.Remove(MonsterCategory::Boss); }},
    {"monsters.json: battle.monsters[rat] must have details for levels and for duels",
        [](auto& config) { config.Battle->Monsters[MonsterConfigId("rat")]->PvpDetails = nullptr; }},
    {"progression.json: inventory.emblems lack one for Fire and Rare",
        [](auto& config) { config.Inventory->Emblems.Remove(EmblemConfigId("fire_rare")); }},
    {"progression.json: inventory.emblems[fire_rare] has the element and rarity of another one",
        [](auto& config) { config.Inventory->Emblems[EmblemConfigId("fire_rare")]->Rarity = RarityType::Common; }},
    {"pvp.json: pvp.waveSizes must add up to the monster deck", [](auto& config) { config.Pvp->WaveSizes.Add(1); }},
    {"pvp.json: pvp.waveMonsterHealthMultiplier must have a factor for each wave",
        [](auto& config) { config.Pvp->WaveMonsterHealthMultiplier.Clear(); }},
    {"pvp.json: pvp.tiers must rise, from 0",
        [](auto& config) { config.Pvp->Tiers[PvpTierConfigId("stone")]->MinTrophies = 500; }},
    {"pvp.json: pvp.monsterLoot.rewardTiers must rise, from 0",
        [](auto& config) { config.Pvp->MonsterLoot->RewardTiers.First()->MinPower = 1; }},

    // Battles.
    {"weapons.json: battle.weapons[bow].ticksToTargetPosition must be above 0",
        [](auto& config) { Bow(config).TicksToTargetPosition = 0; }},
    {"weapons.json: battle.weapons[saw].size must be above 0",
        [](auto& config) {
            // It shrinks with each rank, and is gone at the last.
            config.Battle->Weapons[WeaponConfigId("saw")]->Size.Values = List<Fix> {Fix::FromInt(4), Fix::FromInt(3)};
        }},
    {"battle.json: battle.castleRadius is so small that Minor monsters circle the castle for ever",
        [](auto& config) { config.Battle->CastleRadius = Fix::Half; }},
    {"battle.json: battle.handSize is more than the four cards", [](auto& config) { config.Battle->HandSize = 5; }},
    {"battlefields.json: battle.battlefields[meadow] must have one to three roads",
        [](auto& config) { Meadow(config).Paths.Clear(); }},
    {"battlefields.json: battle.battlefields[meadow] must have 8 to 12 slots",
        [](auto& config) { Meadow(config).TowerSlots.resize(7); }},
    {"battlefields.json: battle.battlefields[meadow] has a road that misses the castle",
        [](auto& config) { Meadow(config).Paths[0].Last() = FixVector2::One; }},
    {"battlefields.json: battle.battlefields[meadow] has a road that leaves the battle's boundaries",
        [](auto& config) { config.Battle->BattleBoundariesHeight = Fix::FromInt(20); }},
    {"battlefields.json: battle.battlefields[meadow] has a stretch of road shorter than 1",
        [](auto& config) { Meadow(config).Paths[0].Add(FixVector2::Zero); }},
    {"battlefields.json: battle.battlefields[meadow] has a slanting road",
        [](auto& config) { Meadow(config).Paths[0].RemoveAt(1); }},
    {"towers.json: battle.towers[bow] must raise Damage by level, with factor 1 at level 1",
        [](auto& config) { Tower(config, "bow").LevelStatIncreases.Clear(); }},
    {"towers.json: battle.towers[pillar] is refused: Assertion failed: The fire rate ticks of a tower",
        [](auto& config) { Tower(config, "pillar").FireRateTicks.Values = List<int> {2}; }},
    {"battle.json: battle.jokers run out when a deck holds all towers of rarity Legendary",
        [](auto& config) {
            // The check assumes the worst deck, one that already holds all towers of a rarity, and
            // asks whether jokers still have something to give. Blacklisting two towers narrows
            // what they may give.
            for (const char* id : {"bell", "soup"})
                config.Battle->Jokers->BlackListedTowers.Add(TowerConfigId(id));
        }},
    {"towers.json: battle.towers[axe] does less with a lucky hit than with a plain one from card level 7 on",
        [](auto& config) { Tower(config, "axe").LevelStatIncreases.resize(1); }},
    {"weapons.json: battle.weapons[bow].damage.vs[0] must not be negative",
        [](auto& config) { Bow(config).Damage.Values->First() = -1; }},
    {"weapons.json: battle.weapons[bow].criticalHitChance.vs[0] is more than certain",
        [](auto& config) { Bow(config).CriticalHitChance.Values->First() = Fix::Two; }},
    {"towers.json: battle.towerProperties lack the Targeting targeting_default",
        [](auto& config) {
            // The id stays present but now belongs to a property of another kind. This shows that
            // the check looks at the kind of the record and not just for its key.
            const auto range = New<RangeTowerPropertyConfiguration>();
            range->Id = TowerPropertyConfigId("targeting_default");
            // Has to be above 0, or the new record would break the rule for ranges as well.
            range->Range = Fix::One;
            config.Battle->TowerProperties[range->Id] = range;
        }},
    {"towers.json: battle.towerProperties[range_short].range must be above 0",
        [](auto& config) {
            // The map hands out the base type, so the next line casts; range_short must remain a
            // range property for that.
            auto& range = *config.Battle->TowerProperties[TowerPropertyConfigId("range_short")];
            static_cast<RangeTowerPropertyConfiguration&>(range).Range = Fix::Zero;
        }},
    {"weapons.json: battle.spells.cards[web] has a weapon that needs a target",
        [](auto& config) {
            // Web is a spell that works through a weapon, so exchanging the weapon's id is enough.
            // The bow exists, which leaves its need for a target as the fault.
            auto& web = *config.Battle->Spells->Cards[SpellConfigId("web")];
            static_cast<WeaponSpellConfiguration&>(web).WeaponId = WeaponConfigId("bow");
        }},
    {"status-effects.json: battle.statusEffects[burning].attributes[0] lasts 33 ticks, which is no multiple",
        [](auto& config) {
            // The fault is reported at the status effect though it is made at a tower. The check
            // therefore has to follow the jar to the effect and apply the tower's level increases
            // to the duration, since the length written in the content is not what is wrong.
            const auto longer = New<LevelStatIncreaseConfiguration>();
            longer->StatType = StatType::StatusDuration;
            longer->LevelFactors = {Fix::Zero, Fix::FromInt(3)};
            longer->Id = LevelStatIncreaseConfigId("longer");
            // The tower refers to the increase by id alone, so the record must be registered under
            // that id too.
            config.Progression->CardLevelUp->LevelStatIncreaseConfigurations.Add(longer->Id, longer);
            Tower(config, "jar").LevelStatIncreases.Add(longer->Id);
        }},

    // Levels.
    {"levels.json: progression.mainLevels[level_1] must have 3 to 8 waves",
        [](auto& config) { Level(config, "level_1").Waves.resize(2); }},
    {"levels.json: progression.mainLevels[level_60] has more waves than battle.monsterEnergyByWave",
        [](auto& config) { config.Battle->MonsterEnergyByWave.resize(5); }},
    {"levels.json: progression.mainLevels[level_1].waves[0] has monsters for more roads than the battlefield",
        [](auto& config) { Level(config, "level_1").Waves[0]->GroupsByPath.resize(2); }},
    {"levels.json: progression.mainLevels[level_1].waves[0] has no monster",
        [](auto& config) { Level(config, "level_1").Waves[0]->GroupsByPath.Clear(); }},
    {"levels.json: progression.mainLevels[level_1].waves[0] waits for 7 monsters, of which 6 come",
        [](auto& config) {
            // 6.5 monsters. A product of the same factors in another order is smaller by the last bit.
            config.Battle->Monsters[MonsterConfigId("rat")]->PveDetails->Amount = 3;
            // The factors are 3 * 13/6 * 1/2 * 2 = 6.5, with 13/6 as near as the raw number can
            // hold it. That number is odd, so halving it too early loses a bit that doubling does
            // not bring back. One order then rounds to 7 and the other to 6, and the wave would
            // wait for a monster that never comes. Whatever works out this amount must multiply in
            // the same order.
            LevelConfiguration& level = Level(config, "level_1");
            level.MonsterAmountMultiplier = Fix(9305762475);
            level.Waves[0]->MonsterAmountMultiplier = Fix::Half;
            level.Waves[0]->GroupsByPath[0][0].MonsterAmountMultiplier = Fix::Two;
        }},
    {"levels.json: progression.mainLevels[level_7].waves[2] brings more rows on one road than on another",
        [](auto& config) { Level(config, "level_7").Waves[2]->GroupsByPath[0][0].MonsterAmountMultiplier = Fix::Two; }},
    {"progression.json: progression.cardLevelUp has no costs for Common",
        [](auto& config) {
            // With all costs turned into Epic ones, other rarities than Common can lack theirs as
            // well. The case only asks that the fault for Common is among those reported.
            for (const auto& cost : config.Progression->CardLevelUp->LevelUpCosts)
                cost->Rarity = RarityType::Epic;
        }},
    {"levels.json: progression.milestoneRewards[nature_1] is no main level",
        [](auto& config) { config.Progression->MilestoneRewards[1]->LevelId = LevelConfigId("nature_1"); }},
    {"levels.json: progression.milestoneRewards[level_5] must come later than the one before",
        [](auto& config) { config.Progression->MilestoneRewards.RemoveAt(0); }},
    {"levels.json: progression.milestoneRewards[level_60] is reached with the level after it, and there is none",
        [](auto& config) { config.Progression->MilestoneRewards.Last()->LevelId = LevelConfigId("level_60"); }},
    {"levels.json: progression.mainLevels[level_40] costs more energy than anybody can have",
        [](auto& config) { config.Progression->MaxPveEnergy = 5; }},
    {"progression.json: progression.maxQuestEnergy must be above 0",
        [](auto& config) { config.Progression->MaxQuestEnergy = 0; }},
    {"levels.json: progression.mainLevels[level_1].fixedRewards.c[0].n must be above 0",
        [](auto& config) { Level(config, "level_1").FixedRewards->Contents[0].Amount = -5; }},
    {"progression.json: progression.startingCards must be towers that leave room in the deck",
        [](auto& config) { config.Progression->StartingCards[0] = CardConfigId(MonsterConfigId("rat")); }},
    {"quests.json: quests.questRotations[daily] must have quests, a duration above 0, and a start within a year, "
     "in seconds since 2000",
        [](auto& config) { config.Quests->QuestRotations[0]->QuestDuration = 0; }},
    {"quests.json: quests.quests[cold] has no levels",
        [](auto& config) { config.Quests->Quests[QuestConfigId("cold")]->Levels.Clear(); }},
    {"quests.json: quests.quests[cold] sells what another quest sells",
        [](auto& config) {
            // Both quests now name the same product, so a purchase could not tell which of them
            // was bought.
            auto& quests = config.Quests->Quests;
            quests[QuestConfigId("cold")]->AssociatedProduct = quests[QuestConfigId("fire")]->AssociatedProduct;
        }},

    // Rewards.
    {"pvp.json: pvp.monsterLoot.rewardTiers[4].fullRewards can draw a card that is not there: Epic and Nature",
        [](auto& config) { Tower(config, "cactus").Rarity = RarityType::Rare; }},
    {"fusion.json: fusionConfiguration.bonusRewardsByRarity[0] draws from a pool whose weights are all 0",
        [](auto& config) {
            // The only weight left is the one for drawing nothing, and it is 0. A weight above 0
            // there would be a valid pool that gives no emblem; a sum of 0 leaves the roll nowhere
            // to land. The pool is changed under Rewards, but the fault appears at the fusion
            // bonus that draws from it.
            config.Rewards->RewardPools[RewardPoolConfigId("emblems_small")]->EmblemRarityWeights = {Fix::Zero};
        }},
    {"shop.json: shop.products[fire_pack].rolls[0] has no tower to draw",
        [](auto& config) {
            // What a tower counts as follows from its weapons, so these are changed and not the
            // towers. The list must cover each Fire weapon that gives the pack a tower: if the
            // content gains another one, the pack has something to draw again and this case fails
            // until the weapon is added.
            for (const char* id : {"chili", "lantern", "bomb-blast", "bomb", "popcorn", "comet", "comet-fire"})
                config.Battle->Weapons[WeaponConfigId(id)]->DamageType = DamageType::Water;
        }},
    {"fusion.json: fusionConfiguration must take cards in pairs",
        [](auto& config) { config.FusionConfiguration->SingleFusionCardCount = 3; }},
    {"fusion.json: fusionConfiguration must have a chance for each rarity",
        [](auto& config) { config.FusionConfiguration->RerollProbabilityByRarity.resize(4); }},
    {"fusion.json: fusionConfiguration must have a bonus for each rarity",
        [](auto& config) { config.FusionConfiguration->BonusRewardsByRarity->Remove(RarityType::Epic); }},
    {"shop.json: shop.products[gold_pouch].gemPrice must not be negative",
        [](auto& config) { config.Shop->Products[ProductDefinitionId("gold_pouch")]->GemPrice = -20; }},
    {"must cost money, not tokens",
        [](auto& config) {
            // Changes each card pack, as it does not matter which one is reported; that is why the
            // expected text names neither file nor product.
            for (const auto& [id, product] : config.Shop->Products) {
                // As gives null for products of other kinds, which keep their price. The template
                // keyword is needed because the type of product depends on the auto parameter of
                // the lambda.
                if (const auto pack = product.template As<CardPackProductDefinition>())
                    std::tie(pack->GemPrice, pack->DollarValue) = std::pair(0, 1);
            }
        }},
    {"shop.json: shop.products[gold_pouch] must cost either gems or money",
        [](auto& config) { config.Shop->Products[ProductDefinitionId("gold_pouch")]->GemPrice = 0; }},
    {"shop.json: shop.starterOffer must be a bag of one to five cards",
        [](auto& config) { config.Shop->StarterOffer->ProductId = ProductDefinitionId("gold_pouch"); }},
    {"alliances.json: alliances.hordeSettings must have an energy for the first wave",
        [](auto& config) { config.Alliances->HordeSettings->MonsterEnergyByWave.Clear(); }},

    // New players.
    {"tutorials.json: tutorials.tutorialBattleConfigByCheckpoint lack QuestsBattle",
        [](auto& config) {
            // The key is removed together with its battle, so the checkpoint has no entry at all.
            config.Tutorials->TutorialBattleConfigByCheckpoint.Remove(TutorialCheckpointId::QuestsBattle);
        }},
    {"tutorials.json: tutorials.tutorialBattleConfigByCheckpoint[0] must deal the same card first",
        [](auto& config) {
            // Goes by position, matching the [0] in the message. Without forced cards the first
            // card dealt would be left to chance.
            config.Tutorials->TutorialBattleConfigByCheckpoint.GetAt(0).Value->DeckData->ForcedCardsByHandIndex.reset();
        }},
    {"tutorials.json: tutorials.pvpTutorialConfiguration must have full monster decks",
        [](auto& config) { config.Tutorials->PvpTutorialConfiguration.InitialMonsterDeck.RemoveAt(0); }},
    {"general.json: profile.avatars lack the one that new players have: avatar_rogue",
        [](auto& config) { config.Profile->Avatars.Remove(AvatarConfigId("avatar_rogue")); }},
    {"general.json: profile.renameCosts must have a cost for the first time",
        [](auto& config) { config.Profile->RenameCosts.Clear(); }},
    {"general.json: legal.legalUrls lack English", [](auto& config) { config.Legal->LegalUrls.Clear(); }},
};

} // namespace

// Comparing the joined faults with an empty text, instead of counting them, makes a failure print
// each fault in full. The three checks cover the rules, the texts that the rules need, and the
// translations of those texts.
TEST(ShippedConfiguration, HasNoFaults)
{
    const auto config = Authoring::ReadConfigurationToCheck(Files);
    EXPECT_EQ(Join(Authoring::FindFaults(*config), "\n"), "");
    EXPECT_EQ(Join(Authoring::FindTextFaults("content/Languages", *config), "\n"), "");
    EXPECT_EQ(Join(Authoring::FindTranslationFaults("content/Languages"), "\n"), "");
}

TEST(ShippedConfiguration, IsRefusedWithoutItsTexts)
{
    // The process id keeps test processes that run at the same time out of each other's folder.
    const auto folder = std::filesystem::temp_directory_path() / ("texts-" + std::to_string(getpid()));
    std::filesystem::create_directory(folder);
    std::ofstream(folder / "English.csv") << "KEY,TEXT\ncard.name.axe,Axe\ncard.name.bow,\"Bow\n";
    const auto faults = Authoring::FindTextFaults(folder, *Authoring::ReadConfiguration(Files));
    // By now the faults are plain texts, so the folder can go before they are compared.
    std::filesystem::remove_all(folder);
    EXPECT_EQ(faults[0], "English.csv line 3: a quote is not closed");
    // The name of the axe is in the table, so its description is the first text found missing.
    // Faults in reading the file come before missing texts.
    EXPECT_EQ(faults[1], "English.csv: there is no card.description.axe, which battle.towers[axe] needs");
}

// A translation keeps, in its ENGLISH column, the text it was made from. Comparing that column
// with English.csv shows which translations are out of date. The keys cover one situation each:
// unchanged, new, changed, damaged markup, plural forms and removed.
TEST(ShippedConfiguration, ShowsTranslatorsWhatHasChanged)
{
    const auto folder = std::filesystem::temp_directory_path() / ("languages-" + std::to_string(getpid()));
    std::filesystem::create_directory(folder);
    // In a raw string the \n stays a backslash and an n, as in a table written by hand, and does
    // not end the row.
    std::ofstream(folder / "English.csv") << R"(KEY,TEXT
same,"Hello, {0}"
new,"Off, ""you"" go\nNow"
changed,Tent
marked,<b>{0}</b> of {1}
days#1,{0} day
days#2,{0} days
)";
    // The third plural form has no row in English.csv. It is measured against the last English
    // form, {0} days, and must give no fault. The arguments in the first row come in another
    // order, which is allowed.
    std::ofstream(folder / "Russian.csv") << R"(KEY,TEXT,ENGLISH
same,"{0}, привет","Hello, {0}"
changed,Дом,Home
marked,{1}: <b>{0},<b>{0}</b> of {1}
days#1,{0} день,{0} day
days#2,{0} дня,{0} days
days#3,{0} дней,{0} days
gone,Нет,Gone
)";
    // Leaves out the second plural form, which is therefore reported as missing, while the third
    // is accepted.
    std::ofstream(folder / "Polish.csv") << R"(KEY,TEXT,ENGLISH
days#1,{0} dzień,{0} day
days#3,{0} dni,{0} days
)";
    std::string faults;
    for (const std::string& fault : Authoring::FindTranslationFaults(folder)) {
        // Polish lacks nearly all the other texts too; only its faults about the plural are of
        // interest here.
        if (fault.starts_with("Russian") || fault.find("days") != std::string::npos)
            faults += fault + "\n";
    }
    std::filesystem::remove_all(folder);
    // Polish comes before Russian, and within a language the faults follow the rows of
    // English.csv, with removed keys last. A missing or changed text is given as a row with the
    // current English, so Home in the old row becomes Tent in the new one.
    EXPECT_EQ(faults, R"(Polish.csv lacks a text: days#2,,{0} days
Russian.csv lacks a text: new,,"Off, ""you"" go\nNow"
Russian.csv has a text for "Home", which has changed: changed,Дом,Tent
Russian.csv has a text with other arguments or tags than </b> <b> {0} {1}: marked,{1}: <b>{0},<b>{0}</b> of {1}
Russian.csv has a text that English.csv lacks: gone
)");
}

TEST(ShippedConfiguration, IsRefusedForWhatWouldFailInPlay)
{
    for (const Case& c : Cases) {
        // Read anew for each case, because Break alters the configuration and the damage must not
        // reach the next case.
        const auto config = Authoring::ReadConfigurationToCheck(Files);
        c.Break(*config);
        std::string faults;
        for (const std::string& fault : Authoring::FindFaults(*config))
            faults += Authoring::FileWith(Files, fault) + ": " + fault + "\n";
        // One change can cause several faults, so the expected text is searched for among them
        // all. A failure prints both, which shows whether the message was reworded or the check is
        // gone.
        EXPECT_NE(faults.find(c.Fault), std::string::npos) << c.Fault << "\n" << faults;
    }
}
