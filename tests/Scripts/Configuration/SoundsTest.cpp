#include "Authoring/AuthoredConfiguration.h"
#include "Engine/Audio/Mixer.h"
#include "Engine/TestWorld.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/LogicConfiguration.h"
#include "QorCore/Audio/QorAudio.h"
#include "Support/Text.h"

using namespace GameLogic;
using namespace QorCore;

/// Whoever shows a battle finds them by the ids of the rules.
TEST(Sounds, AreThereForEverythingThatFights)
{
    Engine::TestWorld world;
    world.UseContent();
    world.Part<Engine::Mixer>();
    const auto expectSound = [&](const std::string& name) {
        const auto* const sound = world.Resources().Load<SfxVariant>("sounds/" + name);
        EXPECT_TRUE(sound && sound->AudioClip) << name;
    };
    const auto game = Authoring::ReadConfiguration(Authoring::JsonFilesIn("content/rules"));
    for (const WeaponConfigId& weapon : game->Battle->Weapons.Keys())
        expectSound("weapon/" + weapon.ToString());
    for (const StatusEffectConfigId& effect : game->Battle->StatusEffects.Keys())
        expectSound("status/" + effect.ToString());
    for (const EnumInfo::Member& type : EnumInfoOf(DamageType()).Members()) {
        if (DamageType(type.Value) != DamageType::None)
            expectSound("hit/" + ToLowerAscii(type.Name));
    }
}

TEST(Sounds, HaveMusicForBothPlaylists)
{
    Engine::TestWorld world;
    world.UseContent();
    Engine::Copy(*world.Resources().Load<Engine::SceneObject>("sounds/audio"));
    world.Part<Engine::Mixer>().KeepSamples(true);
    for (const PlaylistType playlist : {PlaylistType::Menu, PlaylistType::Battle}) {
        QorAudio::ChangePlaylist(playlist);
        for (int i = 0; i < 20; ++i)
            world.Frame(0.1);
        world.Part<Engine::Mixer>().TakeSamples();
        world.Frame(1);
        const std::vector<float> samples = world.Part<Engine::Mixer>().TakeSamples();
        EXPECT_GT(*std::max_element(samples.begin(), samples.end()), 0.01f);
    }
}
