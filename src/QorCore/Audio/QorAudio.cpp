/*
 * Plays sound effects from a pool of audio sources, and music on two sources that fade into each
 * other. PlaySfx takes a source and starts a task that plays it; the task's finalizer fades the
 * source out and puts it back. ChangePlaylist loads music through the asset catalog and hands it
 * to PlayMusic, whose crossfade, once complete, lets go of the earlier music. The static methods
 * that play work through _instance, which OnWake sets, and do nothing without it.
 */
#include "QorCore/Audio/QorAudio.h"

#include "Engine/Audio/Mixer.h"
#include "Engine/Data/Describe.h"
#include "QorCore/Components/ComponentExtension.h"

#include <cmath>

namespace QorCore {

namespace {

constexpr float LeastDecibels = -80;
constexpr float MostDecibels = 20;

Engine::Mixer& GetMixer()
{
    return Engine::World::Current().Part<Engine::Mixer>();
}

} // namespace

Engine::Handle<QorAudio> QorAudio::_instance;

DESCRIBE_CLASS(QorAudio)
{
    describe.Field("menuMusic", &QorAudio::_menuMusic)
        .Field("battleMusic", &QorAudio::_battleMusic)
        .Field("musicCrossfadeTime", &QorAudio::_musicCrossfadeTime);
}

void QorAudio::OnWake()
{
    _instance = this;
    // Only the mixer can load clips.
    GetMixer();
    for (int i = 0; i < StartingSfxPoolSize; ++i)
        _sfxAudioSourcesPool.push_back(MakeSource());
    for (Source* source : {&_currentMusicAudioSource, &_formerMusicSource}) {
        *source = MakeSource();
        (*source)->SetGroup(Support::ToText(MixerGroup::Music));
        (*source)->SetLooping(true);
        (*source)->SetEnabled(true);
    }
    // Last, since components that wait for this one may play at once.
    QorBehaviour::OnWake();
}

QorAudio::Source QorAudio::MakeSource()
{
    auto& source = Engine::SceneObject::Create(Name(), &Object()).Add<Engine::AudioSource>();
    source.SetEnabled(false);
    return source;
}

// Stored settings depend on this curve. Its natural logarithm makes low volumes louder than the decimal one would.

float QorAudio::GetVolume(MixerGroup group)
{
    // Undoes SetVolume: -13.86 decibels give exp(-0.693), which is 0.5. A group without a loudness
    // counts as 0 decibels, a volume of 1.
    return std::exp(GetMixer().Loudness(Support::ToText(group)).value_or(0) / 20);
}

void QorAudio::SetVolume(MixerGroup group, float volume)
{
    // A volume of 0.5 becomes 20 * -0.693 = -13.86. For 0 the logarithm is minus infinity, which
    // the clamp raises to -80.
    GetMixer().SetLoudness(Support::ToText(group), std::clamp(20 * std::log(volume), LeastDecibels, MostDecibels));
}

SfxHandle QorAudio::PlaySfx(const SfxVariant* variant, MixerGroup mixer, bool loop)
{
    if (!_instance || !variant || !variant->AudioClip)
        return {};
    SfxUse& same = _instance->_sfxInUse[variant->Name()];
    // The count includes sounds that are still delayed or fading out, since ReturnSource lowers it
    // last.
    if (same.Count >= MaxSameSfx)
        return {};
    ++same.Count;
    const int frame = Engine::World::Current().Clock().FrameCount();
    // The exchange stores this frame and returns the former one: the same frame counts on, another
    // starts again at 1. The fourth equal sound of a frame thus has a quarter of the volume and
    // waits 0.07 seconds longer.
    same.BegunInLastFrame = std::exchange(same.LastFrame, frame) == frame ? same.BegunInLastFrame + 1 : 1;
    const float delay = variant->Delay() + (same.BegunInLastFrame > MaxSameSfxAtOnce ? SameSfxDelay : 0);
    const float volume = variant->Volume() / float(same.BegunInLastFrame);

    const Source source = _instance->TakeSfxSource();
    const float length = variant->AudioClip->Length();
    // Start, end and pitch are each drawn once and kept, since the duration must fit what the
    // source is given.
    const float start = std::min(variant->StartTime(), length);
    const float end = variant->EndTime();
    const float pitch = variant->Pitch();
    source->SetGroup(Support::ToText(mixer));
    source->SetClip(variant->AudioClip.Get());
    source->SetLooping(loop);
    source->SetPitch(pitch);
    source->SetPosition(start);

    // From 0.5 to the end of a 2 second clip at pitch 1.5 takes 1 second. The task gets this less
    // the fade-out, which runs after it and so finishes with the clip.
    const float duration = ((end > 0 ? end : length) - start) / pitch;
    const float fadeOut = variant->FadeOutDuration();
    const Support::Ref<Task> task
        = StartTask(*_instance, PlaySource(source, delay, duration - fadeOut, variant->FadeInDuration(), volume));
    // Runs when the sound ends by itself and when SfxHandle::End kills the task, so the source
    // comes back either way.
    task->AddFinalizer(Engine::WhileAlive(_instance, [source, fadeOut, name = variant->Name()] {
        StartTask(*_instance, ReturnSource(_instance, source, fadeOut, name));
    }));
    return SfxHandle(task);
}

QorAudio::Source QorAudio::TakeSfxSource()
{
    // A source made here joins the pool when it is returned, so the pool grows with the number of
    // sounds played at once.
    if (_sfxAudioSourcesPool.empty())
        return MakeSource();
    const Source source = _sfxAudioSourcesPool.back();
    _sfxAudioSourcesPool.pop_back();
    return source;
}

Routine QorAudio::PlaySource(Source source, float delay, float duration, float fadeIn, float volume)
{
    if (delay > 0)
        co_yield Task::WaitForSeconds(delay);
    source->SetVolume(fadeIn > 0 ? 0 : volume);
    source->SetEnabled(true);
    source->Play();
    if (fadeIn > 0) {
        co_yield Task::GenericTween(
            std::min(fadeIn, duration), [source, volume](float phase) { source->SetVolume(volume * phase); });
    }
    co_yield Task::WaitForSeconds(duration - fadeIn);
    // A looping sound stays here until its task is killed.
    while (source->IsLooping())
        co_yield Engine::NextFrame();
}

Routine QorAudio::ReturnSource(Engine::Handle<QorAudio> audio, Source source, float fadeOut, std::string variantName)
{
    if (fadeOut > 0) {
        co_yield Task::GenericTween(
            fadeOut, [source, volume = source->Volume()](float phase) { source->SetVolume((1 - phase) * volume); });
    }
    source->SetEnabled(false);
    source->SetClip(nullptr);
    audio->_sfxAudioSourcesPool.push_back(source);
    --audio->_sfxInUse[variantName].Count;
}

void MusicVariantReference::LoadAndPlay(std::function<void()> onCrossfadeDone) const
{
    Load([onCrossfadeDone = std::move(onCrossfadeDone)](
             const MusicVariant& variant) { QorAudio::PlayMusic(&variant, onCrossfadeDone); });
}

void QorAudio::ChangePlaylist(PlaylistType playlist)
{
    if (!_instance || playlist == PlaylistType::SameAsPrevious || playlist == _instance->_currentPlaylistType)
        return;
    // Looked up first, so that an unknown playlist throws before any state has changed.
    const MusicVariantReference reference = _instance->PlaylistTypeToMusicAssetReference(playlist);
    _instance->_currentPlaylistType = playlist;
    // Loads may finish in another order than they were asked for. If Battle is chosen as change 2
    // while Menu, change 1, still loads, Menu finds 2 on arrival and is released instead of
    // played.
    const int change = ++_instance->_playlistChanges;
    if (playlist == PlaylistType::None) {
        _instance->PlayLoadedMusic(reference);
        return;
    }
    reference.Load(Engine::WhileAlive(_instance, [reference, change](const MusicVariant&) {
        if (change == _instance->_playlistChanges)
            _instance->PlayLoadedMusic(reference);
        else
            reference.Release();
    }));
}

const MusicVariantReference& QorAudio::PlaylistTypeToMusicAssetReference(PlaylistType playlist) const
{
    static const MusicVariantReference Silence;
    switch (playlist) {
    case PlaylistType::None:
        return Silence;
    case PlaylistType::Menu:
        return _menuMusic;
    case PlaylistType::Battle:
        return _battleMusic;
    default:
        throw Support::ArgumentOutOfRangeException(
            "No asset reference field for playlist of type " + Support::ToText(playlist));
    }
}

void QorAudio::PlayLoadedMusic(const MusicVariantReference& reference)
{
    // Held until a later crossfade is complete, as music is still heard while it fades out.
    _heldMusic.Add(reference);
    PlayMusic(reference.Get(), Engine::WhileAlive(this, [this] { ReleaseFormerMusic(); }));
}

void QorAudio::ReleaseFormerMusic()
{
    // Includes the music of interrupted crossfades.
    while (_heldMusic.Count() > 1) {
        _heldMusic.First().Release();
        _heldMusic.RemoveAt(0);
    }
}

void QorAudio::PlayMusic(const MusicVariant* variant, std::function<void()> onCrossfadeDone)
{
    if (!_instance)
        return;
    QorAudio& audio = *_instance;
    if (audio._musicTask)
        audio._musicTask->Kill();
    // If a fade from A to B was interrupted, B is the current source here. The swap makes it the
    // former one, which fades from the volume it had reached, while A's source is cut off to take
    // the new clip.
    std::swap(audio._currentMusicAudioSource, audio._formerMusicSource);
    const Source source = audio._currentMusicAudioSource;
    source->SetClip(variant ? variant->AudioClip.Get() : nullptr);
    source->SetVolume(0);
    source->Play();
    audio._musicTask = StartTask(audio,
        Crossfade(audio._formerMusicSource, source, variant ? variant->Volume() : 1, audio._musicCrossfadeTime,
            std::move(onCrossfadeDone)));
}

Routine QorAudio::Crossfade(Source from, Source to, float volume, float duration, RoutineFunction<void()> onDone)
{
    co_yield Task::GenericTween(duration, [from, to, volume, formerVolume = from->Volume()](float phase) {
        from->SetVolume((1 - phase) * formerVolume);
        to->SetVolume(phase * volume);
    });
    // The source lets go of the clip before onDone, which may release the variant that the clip
    // came from.
    from->SetClip(nullptr);
    if (onDone)
        onDone();
}

void QorAudio::StopMusic()
{
    if (_musicTask)
        _musicTask->Kill();
    _currentMusicAudioSource->Stop();
    _formerMusicSource->Stop();
}

void QorAudio::RestartMusicSource()
{
    if (!_instance)
        return;
    _instance->_currentMusicAudioSource->Stop();
    _instance->_currentMusicAudioSource->Play();
}

} // namespace QorCore
