#include "Authoring/AuthoredConfiguration.h"
#include "Authoring/ConfigurationCheck.h"
#include "GameLogic/Alliance/AllianceConfiguration.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/BattlefieldConfiguration.h"
#include "GameLogic/Cards/CardLevelUpConfiguration.h"
#include "GameLogic/Levels/LevelConfiguration.h"
#include "GameLogic/Levels/MonsterWaveConfiguration.h"
#include "GameLogic/Monsters/MonsterConfiguration.h"
#include "GameLogic/ProgressionConfiguration.h"
#include "GameLogic/Pvp/PvpConfiguration.h"
#include "GameLogic/Quests/QuestConfiguration.h"
#include "GameLogic/Quests/QuestsConfiguration.h"
#include "GameLogic/Rewards/RewardsConfiguration.h"
#include "GameLogic/Shop/ShopConfiguration.h"
#include "GameLogic/Spells/SpellConfiguration.h"
#include "GameLogic/Spells/SpellsConfiguration.h"
#include "GameLogic/StatusEffects/StatusEffectConfiguration.h"
#include "GameLogic/Towers/TowerConfiguration.h"
#include "GameLogic/Weapons/ArrowLikeWeapon.h"
#include "Support/Text.h"

#include <gtest/gtest.h>

using namespace GameLogic;

namespace {

const std::vector<std::filesystem::path> Files = Authoring::JsonFilesIn("content/configuration");

struct Case {
    const char* Fault;
    void (*Break)(LogicConfiguration& config);
};

} // namespace

TEST(ShippedConfiguration, HasNoFaults)
{
    const auto config = Authoring::ReadConfiguration(Files);
    EXPECT_NO_THROW(config->Validate());
    EXPECT_EQ(Join(Authoring::FindFaults(*config), "\n"), "");
}

TEST(ShippedConfiguration, IsRefusedForWhatWouldFailInPlay)
{
    for (const Case& c : std::initializer_list<Case> {
             {"towers.json: battle.towers[bow].weaponId names sword, which no WeaponConfigId is",
                 [](LogicConfiguration& config) {
                     auto& tower = *config.Battle->Towers[TowerConfigId("bow")];
                     static_cast<WeaponSpawningTowerConfiguration&>(tower).WeaponId = WeaponConfigId("sword");
                 }},
             {"weapons.json: battle.weapons[bow] ticksToTargetPosition must be above 0",
                 [](LogicConfiguration& config) {
                     auto& weapon = *config.Battle->Weapons[WeaponConfigId("bow")];
                     static_cast<ArrowLikeWeaponConfiguration&>(weapon).TicksToTargetPosition = 0;
                 }},
             {"battle.json: battle.castleRadius is so small that Minor monsters circle the castle for ever",
                 [](LogicConfiguration& config) { config.Battle->CastleRadius = Fix::Half; }},
             {"status-effects.json: battle.statusEffects[burning].attributes[0] lasts 33 ticks",
                 [](LogicConfiguration& config) {
                     auto& levelUp = *config.Progression->CardLevelUp;
                     const LevelStatIncreaseConfigId id("longer");
                     const auto longer = New<LevelStatIncreaseConfiguration>();
                     longer->StatType = StatType::StatusDuration;
                     longer->LevelFactors = {Fix::Zero, Fix::FromInt(3)};
                     levelUp.LevelStatIncreaseConfigurations.Add(id, longer);
                     config.Battle->Towers[TowerConfigId("jar")]->LevelStatIncreases.Add(id);
                 }},
             {"levels.json: progression.mainLevels[level_1].waves[0] waits for 9 monsters, of which 8 come",
                 [](LogicConfiguration& config) {
                     config.Progression->MainLevels.GetAt(0).Value->Waves[0]->MonstersCount = 9;
                 }},
             {"battlefields.json: battle.battlefields[meadow] has a path that misses the castle",
                 [](LogicConfiguration& config) {
                     config.Battle->Battlefields.GetAt(0).Value->Paths[0].Last() = FixVector2::One;
                 }},
             {"weapons.json: battle.spells.cards[web] has a weapon that needs a target",
                 [](LogicConfiguration& config) {
                     auto& spell = *config.Battle->Spells->Cards[SpellConfigId("web")];
                     static_cast<WeaponSpellConfiguration&>(spell).WeaponId = WeaponConfigId("bow");
                 }},
             {"can draw a card that is not there: Epic and Nature",
                 [](LogicConfiguration& config) {
                     auto& pool = *config.Rewards->RewardPools[RewardPoolConfigId("cards_small")];
                     pool.CardRarityWeights = {Fix::Zero, Fix::Zero, Fix::Zero, Fix::Zero, Fix::One};
                     config.Battle->Towers.Remove(TowerConfigId("cactus"));
                 }},
             {"pvp.json: pvp.waveSizes must add up to the monster deck",
                 [](LogicConfiguration& config) { config.Pvp->WaveSizes.Add(1); }},
             {"shop.json: shop.starterOffer must be a bag",
                 [](LogicConfiguration& config) {
                     config.Shop->StarterOffer->ProductId = ProductDefinitionId("gold_pouch");
                 }},
         }) {
        const auto config = Authoring::ReadConfiguration(Files);
        c.Break(*config);
        std::string faults;
        for (const std::string& fault : Authoring::FindFaults(*config))
            faults += Authoring::FileWith(Files, fault) + ": " + fault + "\n";
        EXPECT_NE(faults.find(c.Fault), std::string::npos) << c.Fault << "\n" << faults;
    }
}
