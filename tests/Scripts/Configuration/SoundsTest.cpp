/*
 * Loads the real content to check that fights and menus can be heard. The first test takes the ids
 * from the rules, looks up the client record for each weapon and monster, and loads the sounds
 * these records refer to. The second lets the mixer play and measures the samples that come out.
 */
#include "Authoring/AuthoredConfiguration.h"
#include "Configuration/Battle/BattleClientConfiguration.h"
#include "Configuration/ConfigurationManager.h"
#include "Engine/Audio/Mixer.h"
#include "Engine/Drawing/SceneDrawer.h"
#include "Engine/TestWorld.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/LogicConfiguration.h"
#include "Support/Text.h"

using namespace Client;
using namespace GameLogic;
using namespace QorCore;

TEST(Sounds, AreThereForEverythingThatFights)
{
    Engine::TestWorld world;
    world.UseContent();
    world.Part<Engine::SceneDrawer>();
    world.Part<Engine::Mixer>();
    const auto expectSound = [&](const std::string& path) {
        const auto* const sound = world.Resources().Load<SfxVariant>(path);
        EXPECT_TRUE(sound && sound->AudioClip) << path;
    };
    const auto expectSounds = [&](Engine::DataAsset& record) {
        SCOPED_TRACE(record.Path());
        // Finds the references by their type, not by field name, so a new sound field in a record
        // is covered without a change here. It also means that an asset reference to something
        // other than a sound would fail.
        VisitValues(record, Engine::TypeOf<Engine::AssetReference>(),
            [&](void* sound) { expectSound(static_cast<Engine::AssetReference*>(sound)->Key()); });
    };
    const auto game = Authoring::ReadConfiguration(Authoring::JsonFilesIn("content/rules"));
    BattleClientConfiguration& records = world.Resources().Own(std::make_unique<ConfigurationManager>()).BattleConfig();
    expectSounds(records);
    // The ids come from the rules, so a weapon added there without client sounds is noticed.
    for (const WeaponConfigId& id : game->Battle->Weapons.Keys())
        expectSounds(records.GetWeaponData(id));
    for (const MonsterConfigId& id : game->Battle->Monsters.Keys())
        expectSounds(records.GetMonsterData(id));

    // These sounds are named by the effects, not by records.
    for (const StatusEffectConfigId& id : game->Battle->StatusEffects.Keys())
        expectSound("sounds/status/" + id.ToString());
    for (const DamageType type : LogicConfiguration::AllDamageTypes())
        expectSound("sounds/hit/" + ToLowerAscii(ToText(type)));
}

TEST(Sounds, HaveMusicForBothPlaylists)
{
    Engine::TestWorld world;
    world.UseContent();
    Engine::Copy(*world.Resources().Load<Engine::SceneObject>("sounds/audio"));
    world.Part<Engine::Mixer>().KeepSamples(true);
    for (const PlaylistType playlist : {PlaylistType::Menu, PlaylistType::Battle}) {
        QorAudio::ChangePlaylist(playlist);
        // Two seconds of play let the change of playlist settle.
        for (int i = 0; i < 20; ++i)
            world.Frame(0.1);
        // Throws away what was mixed so far. Otherwise the menu music could pass for that of the
        // battle.
        world.Part<Engine::Mixer>().TakeSamples();
        world.Frame(1);
        const std::vector<float> samples = world.Part<Engine::Mixer>().TakeSamples();
        EXPECT_GT(*std::max_element(samples.begin(), samples.end()), 0.01f);
    }
}
