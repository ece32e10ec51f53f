#pragma once

#include "CommonUI/Layout/ImageSizeFitter.h"
#include "CommonUI/Lists/PooledScroll.h"
#include "Configuration/AllianceClientConfiguration.h"

namespace Client {

/// A symbol or flag to choose. The centred one is larger and less transparent than the others.
class AllianceBannerItem final : public Engine::Component, public IScrollListEntry<BannerImageClientData> {
    DESCRIBED_CLASS(AllianceBannerItem, Engine::Component);

public:
    int Spacing() const override { return _spacing; }
    int MinSize() const override { return 100; }
    int MaxSize() const override { return 140; }
    int Height(const BannerImageClientData&) override { return 220; }
    float ScaleDuration() const override { return 0.15f; }

    void UpdateConfiguration(const BannerImageClientData& data) override;
    void SetPhase(float phase) override;

private:
    Engine::Handle<Engine::Image> _image;
    /// Flags are higher than symbols.
    Engine::Handle<ImageSizeFitter> _imageShape;
    Engine::Handle<Engine::Rectangle> _scaler;
    /// Shown for "no symbol".
    Engine::Handle<Engine::SceneObject> _emptyState;
    int _spacing = 0;
};

} // namespace Client
