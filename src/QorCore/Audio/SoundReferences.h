#pragma once

#include "QorCore/Audio/QorAudio.h"

namespace QorCore {

/// A sound effect of the interface.
class UiSfxVariantReference : public QorAssetReference<SfxVariant> {
public:
    using QorAssetReference::QorAssetReference;

    // These play nothing until the sound is loaded.

    SfxHandle Play() const { return QorAudio::PlaySfx(Get(), MixerGroup::UiSfx, false); }
    SfxHandle PlayLooping() const { return QorAudio::PlaySfx(Get(), MixerGroup::UiSfx, true); }

    /// Plays it once when it is loaded.
    void LoadAndPlay() const
    {
        Load([](SfxVariant& variant) { QorAudio::PlaySfx(&variant, MixerGroup::UiSfx, false); });
    }
};

/// A sound effect of the battle.
class BattleSfxVariantReference : public QorAssetReference<SfxVariant> {
public:
    using QorAssetReference::QorAssetReference;

    // These play nothing until the sound is loaded.

    SfxHandle Play() const { return QorAudio::PlaySfx(Get(), MixerGroup::BattleSfx, false); }
    SfxHandle PlayLooping() const { return QorAudio::PlaySfx(Get(), MixerGroup::BattleSfx, true); }
};

// Content must name a required sound, which its tests check, and may leave out an optional one.

class RequiredUiSfxVariantReference final : public UiSfxVariantReference {
public:
    using UiSfxVariantReference::UiSfxVariantReference;
};
using OptionalUiSfxVariantReference = UiSfxVariantReference;

class RequiredBattleSfxVariantReference final : public BattleSfxVariantReference {
public:
    using BattleSfxVariantReference::BattleSfxVariantReference;
};
using OptionalBattleSfxVariantReference = BattleSfxVariantReference;

} // namespace QorCore
