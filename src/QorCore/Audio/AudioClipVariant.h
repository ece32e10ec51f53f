#pragma once

#include "Engine/Audio/AudioClip.h"
#include "Engine/Math/Vector2.h"

namespace QorCore {

/// How a clip is played, as a template says it: "+ SfxVariant clip=sounds/click volume=0.8 pitchVariation=-0.1,0.1"
class AudioClipVariant : public Engine::DataAsset {
    DESCRIBED_CLASS(AudioClipVariant, Engine::DataAsset);

public:
    Engine::Handle<Engine::AudioClip> AudioClip;

    /// From 0 to 1.
    virtual float Volume() const { return _volume; }

protected:
    float _volume = 1;
};

/// A piece of background music.
class MusicVariant final : public AudioClipVariant {
    DESCRIBED_CLASS(MusicVariant, AudioClipVariant);
};

/// A sound effect that varies: each read of a value draws it from its range anew.
class SfxVariant final : public AudioClipVariant {
    DESCRIBED_CLASS(SfxVariant, AudioClipVariant);

public:
    float Volume() const override { return _volume + Draw(_volumeVariation); }
    float Pitch() const { return 1 + Draw(_pitchVariation); }
    /// Seconds before it begins.
    float Delay() const { return Draw(_delay); }
    // Seconds from the start of the clip. An end of 0 is that of the clip.
    float StartTime() const { return Draw(_startTime); }
    float EndTime() const { return Draw(_endTime); }

    // Seconds.
    float FadeInDuration() const { return _fadeInDuration; }
    float FadeOutDuration() const { return _fadeOutDuration; }

private:
    /// From the lowest value to the highest.
    using Range = Engine::Vector2;
    static float Draw(Range range);

    Range _volumeVariation;
    Range _pitchVariation;
    Range _delay;
    Range _startTime;
    Range _endTime;
    float _fadeInDuration = 0;
    float _fadeOutDuration = 0;
};

} // namespace QorCore
