/*
 * Connects the game's sound to the player's settings and to the screens. PostAwake subscribes to
 * changes of the current screen and passes its playlist on, while OnStart sets the three volumes
 * and restarts the music source when the audio output changes.
 */
#include "Core/AudioManager.h"

#include "Core/Screens/ActivityManager.h"
#include "Core/UserSettings.h"
#include "Engine/Audio/Mixer.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"

namespace Client {

using QorCore::MixerGroup;
using QorCore::QorAudio;

DESCRIBE_CLASS(AudioManager)
{
    describe.Inject("activityManager", &AudioManager::_activityManager);
}

void AudioManager::PostAwake()
{
    _activityManager->ActivityChanged.Subscribe(
        Engine::WhileAlive(this, [](const Activity& activity) { QorAudio::ChangePlaylist(activity.PlaylistType()); }));
}

void AudioManager::OnStart()
{
    // The settings are read once, here. Whoever changes a volume later must also pass it to
    // QorAudio.
    const SettingsObject& settings = UserSettings::Settings();
    QorAudio::SetVolume(MixerGroup::UiSfx, settings.UiSfxVolume);
    QorAudio::SetVolume(MixerGroup::BattleSfx, settings.BattleSfxVolume);
    QorAudio::SetVolume(MixerGroup::Music, settings.MusicVolume);
    // The volumes survive a change of the device, including the silence of a paused battle.
    Engine::World::Current().Part<Engine::Mixer>().OutputChanged.Subscribe(
        Engine::WhileAlive(this, [] { QorAudio::RestartMusicSource(); }));
}

} // namespace Client
