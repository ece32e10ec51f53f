/*
 * Controls playback through a voice that is shared with the mixer's thread. Starting builds a new
 * voice from the stored settings and hands it to the mixer; later changes of volume, pitch and
 * looping go to both the field and the current voice. Stopping clears the voice's flag, and the
 * mixer drops the channel when it next renders.
 */
#include "AudioSource.h"

#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "Mixer.h"

namespace Engine {

DESCRIBE_CLASS(AudioSource)
{
    describe.Field("clip", &AudioSource::_clip)
        .Field("group", &AudioSource::_group)
        .Field("volume", &AudioSource::_volume)
        .Field("pitch", &AudioSource::_pitch)
        .Field("loop", &AudioSource::_isLooping);
}

void AudioSource::SetClip(AudioClip* clip)
{
    if (clip != _clip.Get()) {
        if (IsPlaying())
            Stop();
        _voice = nullptr;
    }
    _clip = clip;
}

void AudioSource::SetVolume(float volume)
{
    _volume = volume;
    if (_voice)
        _voice->Volume = volume;
}

void AudioSource::SetPitch(float pitch)
{
    _pitch = pitch;
    if (_voice)
        _voice->Pitch = pitch;
}

void AudioSource::SetLooping(bool loop)
{
    _isLooping = loop;
    if (_voice)
        _voice->IsLooping = loop;
}

float AudioSource::Position() const
{
    return IsPlaying() ? float(double(_voice->Position) / _voice->Sound->Rate()) : _start;
}

void AudioSource::SetPosition(float seconds)
{
    // Begin takes the sound by value, so it survives when Stop releases the old voice.
    if (IsPlaying())
        Begin(_voice->Sound, seconds);
    else
        _start = seconds;
}

void AudioSource::Play()
{
    // The start is read here because Begin calls Stop, which sets it to 0.
    if (_clip && IsActiveAndEnabled())
        Begin(_clip->Samples(), IsPlaying() ? 0 : _start);
}

void AudioSource::Begin(std::shared_ptr<const Sound> sound, float position)
{
    Stop();
    auto& mixer = World::Current().Part<Mixer>();
    _voice = std::make_shared<Voice>();
    _voice->Sound = std::move(sound);
    _voice->GroupGain = mixer.GainOf(_group);
    _voice->Volume = _volume;
    _voice->Pitch = _pitch;
    _voice->IsLooping = _isLooping;
    // Seconds become frames within the sound: at 44100 frames per second, 1.5 gives 66150, and a
    // negative position gives 0.
    _voice->Position
        = std::clamp<int64_t>(int64_t(double(position) * _voice->Sound->Rate()), 0, _voice->Sound->FrameCount());
    mixer.Play(_voice);
}

void AudioSource::Stop()
{
    if (_voice)
        _voice->IsPlaying = false;
    _voice = nullptr;
    _start = 0;
}

bool AudioSource::IsPlaying() const
{
    return _voice && _voice->IsPlaying;
}

} // namespace Engine
