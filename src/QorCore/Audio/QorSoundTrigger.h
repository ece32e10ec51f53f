#pragma once

#include "QorCore/Audio/SoundReferences.h"

namespace QorCore {

/// Plays a sound of the interface whenever its object appears.
class QorSoundTrigger final : public Engine::Component {
    DESCRIBED_CLASS(QorSoundTrigger, Engine::Component);

public:
    UiSfxVariantReference SoundReference;

protected:
    void OnEnable() override { SoundReference.LoadAndPlay(); }
    /// What plays goes on to its end.
    void OnDisable() override { SoundReference.Release(); }
};

} // namespace QorCore
