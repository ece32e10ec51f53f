#include "Authoring/AuthoredConfiguration.h"
#include "CommonUI/Styles/IconsConfiguration.h"
#include "CommonUI/Texts/Language.h"
#include "Configuration/Battle/BattleClientConfiguration.h"
#include "Configuration/CardClientConfiguration.h"
#include "Configuration/ConfigurationManager.h"
#include "Configuration/LevelPreviewConfiguration.h"
#include "Configuration/ProfileClientConfiguration.h"
#include "Configuration/ShopClientConfiguration.h"
#include "Engine/Drawing/SceneDrawer.h"
#include "Engine/Interface/CanvasText.h"
#include "Engine/Interface/Image.h"
#include "Engine/TestWorld.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Monsters/MonsterConfiguration.h"
#include "GameLogic/Profile/ProfileConfiguration.h"
#include "GameLogic/ProgressionConfiguration.h"
#include "GameLogic/Quests/QuestConfiguration.h"
#include "GameLogic/Quests/QuestsConfiguration.h"
#include "GameLogic/Shop/ProductDefinition.h"
#include "GameLogic/Shop/ShopConfiguration.h"
#include "GameLogic/Spells/SpellConfiguration.h"
#include "GameLogic/Spells/SpellsConfiguration.h"
#include "GameLogic/StatusEffects/StatusEffectConfiguration.h"
#include "GameLogic/Towers/TowerConfiguration.h"
#include "GameLogic/Weapons/WeaponConfiguration.h"
#include "QorCore/LogRecorder.h"

using namespace Client;
using namespace GameLogic;

namespace {

class ClientDataTest : public testing::Test {
protected:
    ClientDataTest()
    {
        World.UseContent();
        // Loads the sprites.
        World.Part<Engine::SceneDrawer>();
    }

    Engine::TestWorld World;
    // Declared before Manager and filled before the constructor's body runs, so warnings from
    // creating the manager and loading the content are recorded too.
    QorCore::LogRecorder Log;
    // The resources of World own the manager. World is declared first because this initializer
    // needs it, and it outlives the reference.
    ConfigurationManager& Manager = World.Resources().Own(std::make_unique<ConfigurationManager>());
};

/// A record belongs to the class that is named after its kind.
template <typename Kind> void ExpectKind(const ClientData& data, Kind kind)
{
    // For example, MonsterType::Pathing needs a class whose name begins with "Pathing", like
    // PathingMonsterClientData. Renaming a kind or a class therefore has to be done on both sides.
    const std::string name = data.GetClass().Name;
    EXPECT_TRUE(name.starts_with(ToText(kind))) << data.Name() << " is a " << name;
}

} // namespace

TEST_F(ClientDataTest, HasARecordForEverythingInTheGame)
{
    const auto game = Authoring::ReadConfiguration(Authoring::JsonFilesIn("content/rules"));
    const BattleConfiguration& battle = *game->Battle;
    BattleClientConfiguration& records = Manager.BattleConfig();
    // A missing record causes a warning with its name.
    for (const auto& [id, monster] : battle.Monsters) {
        const PathingMonsterClientData& data = records.GetMonsterData(id);
        ExpectKind(data, MonsterType::Pathing);
        // The previews are fetched for the warnings they may cause; their results don't matter
        // here.
        data.GetPreview(true);
        data.GetPreview(false);
    }
    for (const auto& [id, tower] : battle.Towers) {
        const TowerClientData& data = records.GetTowerData(id);
        ExpectKind(data, tower->GetTowerType());
        data.WeaponPreviewObject();
    }
    for (const auto& [id, weapon] : battle.Weapons)
        ExpectKind(records.GetWeaponData(id), weapon->GetWeaponType());
    for (const auto& id : battle.Spells->Cards.Keys())
        records.GetSpellData(id).GetPreview();
    for (const auto& id : battle.StatusEffects.Keys())
        records.GetStatusEffectData(id);
    for (const auto& id : game->Quests->Quests.Keys()) {
        records.GetQuestClientData(id).SmallImage();
        records.GetQuestClientData(id).PanelGraphic();
    }
    for (const auto& id : game->Shop->Products.Keys())
        Manager.ShopClientConfiguration().GetShopProductClientData(id).GetIcon();
    for (const auto& id : game->Profile->Avatars.Keys())
        Manager.ProfileClientConfiguration().GetAvatar(id);
    for (const DamageType type : LogicConfiguration::AllDamageTypes()) {
        EXPECT_TRUE(GLH::Resolve(type, Manager.CardConfiguration().CardClientData).GetTowerIcon(type));
        CardClientData::GetDamageTypeIcon(type);
    }
    const auto& themes = Manager.LevelPreviewConfiguration().ThemesClientData;
    // The levels below use some of the themes, so the count makes sure that there is an entry for
    // each member of the enum, used or not.
    EXPECT_EQ(themes.Count(), int(EnumInfoOf(LevelTheme()).Members().size()));
    for (const auto& level : game->Progression->MainLevels.Values()) {
        const LevelThemeClientData& theme = GLH::Resolve(level->Theme, themes);
        theme.GetLevelEntryBackground(level->Type);
        theme.Effect();
    }
    // Reports whatever the lookups above have complained about, so it has to come last.
    EXPECT_EQ(Log.Take(), "");
}

/// The page shows every card, avatar, banner and product.
TEST_F(ClientDataTest, LooksDifferentForEachThing)
{
    // The owners' names are read from the texts of the page, and "Banner" is compared in English,
    // so the language is set before the page is copied.
    Language::Load(QorCore::LanguageType::English);
    const Engine::SceneObject& page
        = Copy(*World.Resources().Load<Engine::SceneObject>("Scripts/Configuration/Gallery/Records"));
    std::map<const Engine::Sprite*, std::string> owners;
    for (const Engine::Image* image : page.GetAllInChildren<Engine::Image>()) {
        const std::string& name = image->Name();
        if (!image->IsEnabled() || (name != "Thing" && name != "Picture" && name != "weapon"))
            continue;
        const Engine::SceneObject* entry = &image->Object();
        // Climbs to the nearest object with a child called Name, which is the entry that the
        // picture belongs to. The loop has no other end, so a picture with one of these names must
        // lie within such an entry.
        while (!entry->FindChild("Name"))
            entry = entry->Parent();
        const std::string& owner = entry->FindChild("Name")->Require<Engine::CanvasText>().Text();
        // A sprite that is already known keeps its first owner, and isNew is false. The name
        // tested below is that of the later entry, so a banner may repeat a card above it, but a
        // card that repeats a banner above it fails.
        const auto [other, isNew] = owners.emplace(image->GetSprite(), owner);
        // Banners may show the same as cards and avatars.
        EXPECT_TRUE(isNew || owner.starts_with("Banner")) << owner << " looks like " << other->second;
    }
    // Without this, a page that shows few pictures or none would pass.
    EXPECT_GT(owners.size(), 80u);
    EXPECT_EQ(Log.Take(), "");
}

TEST_F(ClientDataTest, HasStandInsForWhatTheServerAdded)
{
    BattleClientConfiguration& records = Manager.BattleConfig();
    Engine::Sprite* const unknown = IconsConfiguration::GetIcon(IconType::MissingGraphics);
    for (int i = 0; i < 2; ++i) {
        const MonsterClientData& monster = records.GetMonsterData(MonsterConfigId("yeti"));
        EXPECT_EQ(&monster.GetTemplate(), records.MissingMonsterTemplate.Get());
        EXPECT_EQ(monster.GetPreview(true), unknown);
        const auto& tower = records.GetTowerData<ReactiveWeaponSpawningTowerClientData>(TowerConfigId("catapult"));
        EXPECT_TRUE(tower.Template);
        tower.WeaponPreviewObject();
        EXPECT_TRUE(records.GetWeaponData(WeaponConfigId("stone")).Template);
        // The same id with another class is a lookup of its own, which is why stone appears twice
        // in the log.
        EXPECT_TRUE(records.GetWeaponData<RockLikeWeaponClientData>(WeaponConfigId("stone")).Template);
        EXPECT_EQ(records.GetSpellData(SpellConfigId("sleep")).GetPreview(), unknown);
        records.GetStatusEffectData(StatusEffectConfigId("asleep")).GetTemplate();
        EXPECT_EQ(records.GetQuestClientData(QuestConfigId("moon")).PanelGraphic(), unknown);
        EXPECT_EQ(
            Manager.ShopClientConfiguration().GetShopProductClientData(ProductDefinitionId("hat")).GetIcon(), unknown);
        // The server has changed the kind of the weapon.
        EXPECT_TRUE(records.GetWeaponData<BeeWeaponClientData>(WeaponConfigId("bow")).Template);
    }
    // The lines follow the order of the calls in the first round, so moving a lookup means moving
    // its line.
    EXPECT_EQ(Log.Take(),
        "No PathingMonsterClientData for yeti\n"
        "No ReactiveWeaponSpawningTowerClientData for catapult\n"
        "No WeaponClientData for stone\n"
        "No RockLikeWeaponClientData for stone\n"
        "No SpellClientData for sleep\n"
        "No StatusEffectClientData for asleep\n"
        "No QuestClientData for moon\n"
        "No data for product hat\n"
        "No BeeWeaponClientData for bow\n");
}

TEST_F(ClientDataTest, ShowsWhereTowersAndSpellsReach)
{
    const auto game = Authoring::ReadConfiguration(Authoring::JsonFilesIn("content/rules"));
    // Turns the rules of a tower into a definition and lets the tower's record derive the preview
    // from it, so the numbers below depend on the content and change with it.
    const auto rangeOf = [&](const char* id) {
        const auto tower = game->Battle->Towers[TowerConfigId(id)]->ToDefinition(1, game, 0);
        return Manager.BattleConfig().GetTowerData(TowerConfigId(id)).GetRangePreview(*tower);
    };
    const RangePreviewConfiguration bow = rangeOf("bow"), chime = rangeOf("chime");
    EXPECT_EQ(bow.Circle, 1);
    EXPECT_EQ(bow.Range, 11);
    // It shoots up, 60 degrees wide.
    EXPECT_EQ(chime.Directional, 1);
    // The angles are in radians. They run from 60 to 120 degrees, evenly around 90, which points
    // up.
    EXPECT_NEAR(chime.AngleA, std::numbers::pi / 3, 1e-5);
    EXPECT_NEAR(chime.AngleB, std::numbers::pi * 2 / 3, 1e-5);
    EXPECT_EQ(Manager.BattleConfig().GetSpellData(SpellConfigId("web")).GetRangePreview().Range, 5.5f);
    EXPECT_EQ(SquareRangePreview(4).Range, 2) << "Half its side";
}
