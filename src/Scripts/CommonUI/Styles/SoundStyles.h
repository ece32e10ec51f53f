#pragma once

#include "GameLogic/Enums.h"
#include "QorCore/Audio/AudioClipVariant.h"
#include "Support/IndexedDictionary.h"

namespace Client {

/// The sounds that all screens and battles share, from "UiStyles/SoundStyles". They stay loaded, so that each begins in
/// the frame of its cause.
class SoundStyles final : public Engine::DataAsset {
    DESCRIBED_CLASS(SoundStyles, Engine::DataAsset);

public:
    using Sound = Engine::Handle<QorCore::SfxVariant>;

    /// SoundStyles::Play(&SoundStyles::DialogOpens)
    static void Play(Sound SoundStyles::*sound);
    /// A monster was hit.
    static void PlayHit(GameLogic::DamageType type);

    Sound ScreenOpens;
    Sound DialogOpens;
    Sound DialogCloses;

private:
    static const SoundStyles& Instance();

    Support::IndexedDictionary<GameLogic::DamageType, Sound> _hits;
    /// The sounds of buttons. Listed here, they stay loaded between screens.
    Support::List<Sound> _touches;
};

} // namespace Client
