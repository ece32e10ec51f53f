#pragma once

#include "Engine/Interface/Image.h"

namespace Client {

/// Gives a picture the height that belongs to its width, or the other way round, so that its sprite keeps its shape.
class ImageSizeFitter final : public Engine::Component {
    DESCRIBED_CLASS(ImageSizeFitter, Engine::Component);

public:
    /// The side that stays.
    DEFINE_MEMBER_ENUM(FitType, Horizontal, Vertical);

    void UpdateImageSize();

protected:
    void OnStart() override { UpdateImageSize(); }

private:
    Engine::Handle<Engine::Image> _image;
    FitType _fitType {};
};

} // namespace Client
