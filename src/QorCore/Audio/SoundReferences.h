#pragma once

#include "QorCore/Audio/QorAudio.h"

namespace QorCore {

/// A sound effect of the interface.
class UiSfxVariantReference final : public QorAssetReference<SfxVariant> {
public:
    using QorAssetReference::QorAssetReference;

    // Nothing sounds unless it was loaded before.

    SfxHandle Play() const { return QorAudio::PlaySfx(Get(), MixerGroup::UiSfx, false); }
    SfxHandle PlayLooping() const { return QorAudio::PlaySfx(Get(), MixerGroup::UiSfx, true); }

    /// Plays it once, as soon as it is there.
    void LoadAndPlay() const
    {
        Load([](SfxVariant& variant) { QorAudio::PlaySfx(&variant, MixerGroup::UiSfx, false); });
    }
};

/// A sound effect of the battle.
class BattleSfxVariantReference final : public QorAssetReference<SfxVariant> {
public:
    using QorAssetReference::QorAssetReference;

    // Nothing sounds unless it was loaded before.

    SfxHandle Play() const { return QorAudio::PlaySfx(Get(), MixerGroup::BattleSfx, false); }
    SfxHandle PlayLooping() const { return QorAudio::PlaySfx(Get(), MixerGroup::BattleSfx, true); }
};

} // namespace QorCore
