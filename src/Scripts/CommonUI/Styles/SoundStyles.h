#pragma once

#include "GameLogic/Enums.h"
#include "QorCore/Audio/AudioClipVariant.h"
#include "Support/IndexedDictionary.h"

namespace Client {

/// What is heard of things that all screens and battles have in common, from "UiStyles/SoundStyles". It is always
/// there, so that each sound begins in the frame of its cause.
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
    /// Named by their buttons. They stay, since screens come and go.
    Support::List<Sound> _touches;
};

} // namespace Client
