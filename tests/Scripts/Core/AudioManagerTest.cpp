/*
 * Mutes the battle sounds of a running game and then reports a change of the output, after which
 * the audio manager must have kept the volume at zero instead of restoring it.
 */
#include "Core/AudioManager.h"

#include "Engine/Audio/Mixer.h"
#include "QorCore/Audio/QorAudio.h"
#include "RunningGame.h"

using namespace Client;
using QorCore::MixerGroup;
using QorCore::QorAudio;

TEST(AudioManager, LeavesAPausedBattleSilentOnAnotherDevice)
{
    const KnownDevice device;
    RunningGame game(device, 1, "", std::string(AllManagers) + " QorAudio AudioManager");
    EXPECT_NEAR(QorAudio::GetVolume(MixerGroup::BattleSfx), 1, 0.01f);
    QorAudio::SetVolume(MixerGroup::BattleSfx, 0);
    game.World.Part<Engine::Mixer>().OutputChanged.Fire();
    EXPECT_NEAR(QorAudio::GetVolume(MixerGroup::BattleSfx), 0, 0.02f);
}
