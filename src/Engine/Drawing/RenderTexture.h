#pragma once

#include "Texture.h"

namespace Engine {

/// A texture that cameras draw to. Each side has 1 to 4096 pixels.
class RenderTexture final : public Texture {
    DESCRIBED_CLASS(RenderTexture, Texture);

public:
    static constexpr int LargestSize = 4096;

    RenderTexture(int width, int height);
    ~RenderTexture() override;

    /// Makes this texture the target of the following drawing.
    void BeginDrawing();

private:
    unsigned _frameBuffer = 0;
    int _frameBufferContext = 0;
};

} // namespace Engine
