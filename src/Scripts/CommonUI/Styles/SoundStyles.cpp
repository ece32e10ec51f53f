/*
 * Plays common sounds of the interface and of battle from the clips of one data asset. Both play
 * methods reach it through Instance(), which brings up the mixer before it loads the asset.
 */
#include "CommonUI/Styles/SoundStyles.h"

#include "Engine/Audio/Mixer.h"
#include "Engine/Core/Resources.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "QorCore/Audio/QorAudio.h"

namespace Client {

using QorCore::MixerGroup;
using QorCore::QorAudio;

DESCRIBE_CLASS(SoundStyles)
{
    describe.Field("screenOpens", &SoundStyles::ScreenOpens)
        .Field("dialogOpens", &SoundStyles::DialogOpens)
        .Field("dialogCloses", &SoundStyles::DialogCloses)
        .Field("hits", &SoundStyles::_hits)
        .Field("touches", &SoundStyles::_touches);
}

const SoundStyles& SoundStyles::Instance()
{
    Engine::World& world = Engine::World::Current();
    // Only the mixer can load clips.
    world.Part<Engine::Mixer>();
    return *Engine::Handle(world.Resources().LoadForGood<SoundStyles>("UiStyles/SoundStyles"));
}

// Takes a pointer to a member, as in Play(&SoundStyles::DialogOpens), so callers need not fetch
// the instance themselves.
void SoundStyles::Play(Sound SoundStyles::*sound)
{
    QorAudio::PlaySfx((Instance().*sound).Get(), MixerGroup::UiSfx);
}

void SoundStyles::PlayHit(GameLogic::DamageType type)
{
    // A damage type without an entry stays silent, with neither a warning nor an exception.
    if (const Sound* const sound = Instance()._hits.TryGetValue(type))
        QorAudio::PlaySfx(sound->Get(), MixerGroup::BattleSfx);
}

} // namespace Client
