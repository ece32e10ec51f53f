#pragma once

#include "QorCore/Audio/QorAudio.h"

namespace QorCore {

/// Plays a sound whenever its object appears, to its end. It is loaded with the object and therefore not late.
class QorSoundTrigger final : public Engine::Component {
    DESCRIBED_CLASS(QorSoundTrigger, Engine::Component);

protected:
    void OnEnable() override { QorAudio::PlaySfx(_sound.Get(), _group); }

private:
    Engine::Handle<SfxVariant> _sound;
    MixerGroup _group = MixerGroup::UiSfx;
};

} // namespace QorCore
