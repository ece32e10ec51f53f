/*
 * Ties the names used in templates to the fields of the clip variants, and draws the varying
 * values of sound effects.
 */
#include "QorCore/Audio/AudioClipVariant.h"

#include "Engine/Data/Describe.h"
#include "Engine/Math/Random.h"

namespace QorCore {

DESCRIBE_CLASS(AudioClipVariant)
{
    describe.Field("clip", &AudioClipVariant::AudioClip).Field("volume", &AudioClipVariant::_volume);
}

DESCRIBE_CLASS(MusicVariant) { }

DESCRIBE_CLASS(SfxVariant)
{
    describe.Field("volumeVariation", &SfxVariant::_volumeVariation)
        .Field("pitchVariation", &SfxVariant::_pitchVariation)
        .Field("delay", &SfxVariant::_delay)
        .Field("startTime", &SfxVariant::_startTime)
        .Field("endTime", &SfxVariant::_endTime)
        .Field("fadeIn", &SfxVariant::_fadeInDuration)
        .Field("fadeOut", &SfxVariant::_fadeOutDuration);
}

float SfxVariant::Draw(Range range)
{
    // With a volume of 0.8 and a variation from -0.1 to 0.1, Volume() gives 0.7 to 0.9.
    return Engine::Random::Range(range.X, range.Y);
}

} // namespace QorCore
