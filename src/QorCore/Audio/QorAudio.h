#pragma once

#include "Engine/Audio/AudioSource.h"
#include "QorCore/AssetReferences/QorAssetReference.h"
#include "QorCore/Audio/AudioClipVariant.h"
#include "QorCore/Components/QorBehaviour.h"
#include "QorCore/Tasks/Task.h"
#include "Support/Enum.h"

namespace QorCore {

/// Each has a volume that the player sets.
DEFINE_ENUM(MixerGroup, Music, UiSfx, BattleSfx);

/// The background music that a screen asks for.
DEFINE_ENUM(PlaylistType, None, SameAsPrevious, Menu, Battle);

using Support::List;

class MusicVariantReference final : public QorAssetReference<MusicVariant> {
public:
    using QorAssetReference::QorAssetReference;

    /// Fades to it once it is loaded.
    void LoadAndPlay(std::function<void()> onCrossfadeDone = nullptr) const;
};

/// A sound effect that was started or refused.
class SfxHandle {
public:
    SfxHandle() = default;
    explicit SfxHandle(Support::Ref<Task> task) : _task(std::move(task)) { }

    /// False when it is over or was refused.
    bool Active() const { return _task && _task->IsAlive(); }
    /// Fades it out. A looping sound ends only so.
    void End()
    {
        if (_task)
            _task->Kill();
    }

private:
    Support::Ref<Task> _task;
};

/// Plays all music and sound effects. The only one is in the main scene; without it nothing is heard.
class QorAudio final : public QorBehaviour {
    DESCRIBED_CLASS(QorAudio, QorBehaviour);

public:
    // A group's volume, from 0 to 1.

    static float GetVolume(MixerGroup group);
    static void SetVolume(MixerGroup group, float volume);

    /// Plays nothing for a missing sound, nor while five of the same name play. Equal sounds of one frame would be too
    /// loud together: the second has half of the volume, the third a third, and later ones are delayed.
    static SfxHandle PlaySfx(const SfxVariant* variant, MixerGroup mixer, bool loop = false);

    /// Fades from the current music to that of the playlist.
    static void ChangePlaylist(PlaylistType playlist);
    /// Fades to any music, or to silence for null. Another change during the fade replaces it and drops its callback.
    static void PlayMusic(const MusicVariant* variant, std::function<void()> onCrossfadeDone = nullptr);
    /// At once. The current playlist stays the same.
    void StopMusic();
    /// After a change of the output device, on which the music would stay silent.
    static void RestartMusicSource();

protected:
    void OnWake() override;

private:
    using Source = Engine::Handle<Engine::AudioSource>;

    static constexpr int StartingSfxPoolSize = 10;
    static constexpr int MaxSameSfx = 5;
    static constexpr int MaxSameSfxAtOnce = 3;
    /// In seconds, for the fourth and later ones.
    static constexpr float SameSfxDelay = 0.07f;

    /// The plays of one variant name.
    struct SfxUse {
        int Count = 0;
        int LastFrame = 0;
        int BegunInLastFrame = 0;
    };

    Source MakeSource();
    Source TakeSfxSource();
    static Routine PlaySource(Source source, float delay, float duration, float fadeIn, float volume);
    static Routine ReturnSource(Engine::Handle<QorAudio> audio, Source source, float fadeOut, std::string variantName);

    const MusicVariantReference& PlaylistTypeToMusicAssetReference(PlaylistType playlist) const;
    void PlayLoadedMusic(const MusicVariantReference& reference);
    void ReleaseFormerMusic();
    static Routine Crossfade(Source from, Source to, float volume, float duration, RoutineFunction<void()> onDone);

    static Engine::Handle<QorAudio> _instance;

    std::vector<Source> _sfxAudioSourcesPool;
    std::unordered_map<std::string, SfxUse> _sfxInUse;

    MusicVariantReference _menuMusic;
    MusicVariantReference _battleMusic;
    /// Seconds.
    float _musicCrossfadeTime = 1;
    /// The two take turns.
    Source _currentMusicAudioSource;
    Source _formerMusicSource;
    Support::Ref<Task> _musicTask;
    PlaylistType _currentPlaylistType = PlaylistType::None;
    /// Music that was loaded for an earlier change than the last one is not played.
    int _playlistChanges = 0;
    /// What was loaded and not released yet, the newest last.
    List<MusicVariantReference> _heldMusic;
};

} // namespace QorCore
