#include "Core/AudioManager.h"

#include "Core/UserSettings.h"
#include "Engine/Audio/Mixer.h"
#include "QorCore/Audio/QorAudio.h"
#include "RunningGame.h"

using namespace Client;
using QorCore::MixerGroup;
using QorCore::QorAudio;

TEST(AudioManager, PlaysAsLoudAsThePlayerLikesIt)
{
    const KnownDevice device;
    RunningGame game(device, 1, "", std::string(AllManagers) + " QorAudio AudioManager");
    UserSettings::Settings().MusicVolume = 0.5f;
    game.World.Part<Engine::Mixer>().OutputChanged.Fire();
    EXPECT_NEAR(QorAudio::GetVolume(MixerGroup::Music), 0.5f, 0.01f);
    EXPECT_NEAR(QorAudio::GetVolume(MixerGroup::BattleSfx), 1, 0.01f);

    UserSettings::Settings().MusicVolume = 0.25f;
    game.World.Part<Engine::Mixer>().OutputChanged.Fire();
    EXPECT_NEAR(QorAudio::GetVolume(MixerGroup::Music), 0.25f, 0.01f);
}
