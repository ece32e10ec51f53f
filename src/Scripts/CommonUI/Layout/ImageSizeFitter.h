#pragma once

#include "Engine/Interface/Image.h"

namespace Client {

/// Gives a picture the height that belongs to its width, or the other way round, so that its sprite keeps its shape.
class ImageSizeFitter final : public Engine::Component {
    DESCRIBED_CLASS(ImageSizeFitter, Engine::Component);

public:
    /// The side that stays.
    enum class FitType { Horizontal, Vertical };

    void UpdateImageSize();

protected:
    void OnStart() override { UpdateImageSize(); }

private:
    Engine::Handle<Engine::Image> _image;
    FitType _fitType {};
};
ENUM_NAMES(ImageSizeFitter::FitType, Horizontal, Vertical)

} // namespace Client
