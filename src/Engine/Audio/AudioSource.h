#pragma once

#include "AudioClip.h"
#include "Engine/Core/Component.h"

namespace Engine {

struct Voice;

/// Plays one clip at a time, as long as it is enabled.
class AudioSource final : public Component {
    DESCRIBED_CLASS(AudioSource, Component);

public:
    AudioClip* Clip() const { return _clip.Get(); }
    /// Stops what plays.
    void SetClip(AudioClip* clip);

    /// The name of the mixer's group whose loudness also counts; empty for none.
    const std::string& Group() const { return _group; }
    /// Takes effect when it next starts to play.
    void SetGroup(std::string group) { _group = std::move(group); }

    /// From 0 to 1.
    float Volume() const { return _volume; }
    void SetVolume(float volume);
    /// As a factor of the speed, from 0.01 to 4.
    float Pitch() const { return _pitch; }
    void SetPitch(float pitch);
    /// A looping clip ends only by Stop.
    bool IsLooping() const { return _isLooping; }
    void SetLooping(bool loop);

    /// Seconds from the start of the clip: where it plays, or where Play will begin.
    float Position() const;
    void SetPosition(float seconds);

    /// Plays from the position; a clip that is playing starts again. Does nothing without a clip or while disabled.
    void Play();
    /// The position goes back to the start.
    void Stop();
    bool IsPlaying() const;

protected:
    void OnDisable() override { Stop(); }

private:
    void Begin(std::shared_ptr<const Sound> sound, float position);

    Handle<AudioClip> _clip;
    std::string _group;
    float _volume = 1;
    float _pitch = 1;
    bool _isLooping = false;

    /// Where Play begins; used while no voice plays.
    float _start = 0;
    std::shared_ptr<Voice> _voice;
};

} // namespace Engine
