#include "Core/AudioManager.h"

#include "Core/UserSettings.h"
#include "Engine/Audio/Mixer.h"
#include "Engine/TestWorld.h"
#include "QorCore/Audio/QorAudio.h"

using namespace Client;
using QorCore::MixerGroup;
using QorCore::QorAudio;

TEST(AudioManager, PlaysAsLoudAsThePlayerLikesIt)
{
    Engine::TestWorld world;
    world.AddFile("main.tree", R"(
Registry + Registry components=[Managers]
Managers + QorAudio + ActivityManager + AudioManager
)");
    UserSettings::Settings().MusicVolume = 0.5f;
    world.Scenes().SetList({"main"});
    world.Scenes().Load(0);
    world.Frame();
    EXPECT_NEAR(QorAudio::GetVolume(MixerGroup::Music), 0.5f, 0.01f);
    EXPECT_NEAR(QorAudio::GetVolume(MixerGroup::BattleSfx), 1, 0.01f);

    UserSettings::Settings().MusicVolume = 0.25f;
    world.Part<Engine::Mixer>().OutputChanged.Fire();
    EXPECT_NEAR(QorAudio::GetVolume(MixerGroup::Music), 0.25f, 0.01f);
}
