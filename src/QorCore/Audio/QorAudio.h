#pragma once

#include "Engine/Audio/AudioSource.h"
#include "QorCore/AssetReferences/QorAssetReference.h"
#include "QorCore/Audio/AudioClipVariant.h"
#include "QorCore/Components/QorBehaviour.h"
#include "QorCore/Tasks/Task.h"
#include "Support/Enum.h"

namespace QorCore {

/// What the player sets the loudness of.
enum class MixerGroup { Music, UiSfx, BattleSfx };
ENUM_NAMES(MixerGroup, Music, UiSfx, BattleSfx)

/// The background music that a screen asks for.
enum class PlaylistType { None, SameAsPrevious, Menu, Battle };
ENUM_NAMES(PlaylistType, None, SameAsPrevious, Menu, Battle)

using Support::List;

class MusicVariantReference final : public QorAssetReference<MusicVariant> {
public:
    using QorAssetReference::QorAssetReference;

    /// Fades to it as soon as it is there.
    void LoadAndPlay(std::function<void()> onCrossfadeDone = nullptr) const;
};

/// A sound effect that was asked for.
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

/// Plays everything that the client lets sound. There is one, in the main scene; without it nothing plays.
class QorAudio final : public QorBehaviour {
    DESCRIBED_CLASS(QorAudio, QorBehaviour);

public:
    // A group's volume, from 0 to 1.

    static float GetVolume(MixerGroup group);
    static void SetVolume(MixerGroup group, float volume);

    /// Refuses a missing sound, and a sixth one of the same name at a time. Of those that come in one frame only three
    /// begin at once, and the second is half as loud: equal waves add up in full, to a bang.
    static SfxHandle PlaySfx(const SfxVariant* variant, MixerGroup mixer, bool loop = false);

    /// Fades from the current music to that of the playlist.
    static void ChangePlaylist(PlaylistType playlist);
    /// The same to any music, or to silence. Another change on the way takes over, and the callback doesn't come.
    static void PlayMusic(const MusicVariant* variant, std::function<void()> onCrossfadeDone = nullptr);
    /// At once. The current playlist stays the same.
    void StopMusic();
    /// For a new output device, which would stay silent.
    static void RestartMusicSource();

protected:
    void OnWake() override;

private:
    using Source = Engine::Handle<Engine::AudioSource>;

    static constexpr int StartingSfxPoolSize = 10;
    static constexpr int MaxSameSfx = 5;
    static constexpr int MaxSameSfxAtOnce = 3;
    /// Seconds that the others come later.
    static constexpr float SameSfxDelay = 0.07f;

    /// What plays under one variant's name.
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
    /// Tells a music that comes too late from the one that is awaited.
    int _playlistChanges = 0;
    /// What was loaded and not released yet, the newest last.
    List<MusicVariantReference> _heldMusic;
};

} // namespace QorCore
