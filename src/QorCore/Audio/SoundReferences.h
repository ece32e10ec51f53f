#pragma once

#include "QorCore/Audio/QorAudio.h"

namespace QorCore {

/// A sound effect of the interface.
class UiSfxVariantReference : public QorAssetReference<SfxVariant> {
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
class BattleSfxVariantReference : public QorAssetReference<SfxVariant> {
public:
    using QorAssetReference::QorAssetReference;

    // Nothing sounds unless it was loaded before.

    SfxHandle Play() const { return QorAudio::PlaySfx(Get(), MixerGroup::BattleSfx, false); }
    SfxHandle PlayLooping() const { return QorAudio::PlaySfx(Get(), MixerGroup::BattleSfx, true); }
};

// Those that the content has to name, as its tests check, and those that it may leave out.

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
