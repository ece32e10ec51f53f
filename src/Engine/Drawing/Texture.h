#pragma once

#include "Engine/Core/Asset.h"
#include "Engine/Core/FileBytes.h"
#include "Engine/Math/Color.h"
#include "Engine/Math/Vector2.h"

#include <span>
#include <vector>

namespace Engine {

/// How the pixels of a stretched texture are joined.
enum class TextureFilter { Smooth, Point };

/// A picture that can be drawn. Row 0 is at the bottom. It reaches the graphics chip when it is first used.
class Texture : public Asset {
    DESCRIBED_CLASS(Texture, Asset);

public:
    /// White until it gets its pixels.
    Texture(int width, int height, TextureFilter filter = TextureFilter::Point);
    ~Texture() override;

    int Width() const { return _width; }
    int Height() const { return _height; }
    Vector2 Size() const { return {float(_width), float(_height)}; }

    /// As many colours as the texture has pixels.
    void SetPixels(std::span<const Color> colors);

    /// For the drawing code: one byte a pixel (shapes as distances), or four with the colours multiplied by the alpha.
    enum class Format { Distances, Colors };
    struct Level {
        int Width, Height;
        FileBytes Bytes;
    };
    /// The picture and, to draw it small, its halves.
    Texture(Format format, std::vector<Level> levels);
    /// Replaces a part of the picture.
    void SetPart(int x, int y, int width, int height, std::vector<uint8_t> bytes);

    /// Takes the next piece of its picture to the graphics chip.
    bool WarmUp() override;
    /// Makes it the texture of that unit of the graphics chip.
    void Bind(int unit);

protected:
    /// A texture without pixels of its own, which something else will fill.
    struct Target { };
    Texture(int width, int height, Target);

    unsigned GpuName() const { return _gpuName; }
    bool IsOnGpu() const;

private:
    void MakeGpuTexture();

    struct Part {
        int X, Y;
        Level Pixels;
    };

    void UploadParts();

    int _width;
    int _height;
    Format _format = Format::Colors;
    TextureFilter _filter = TextureFilter::Smooth;
    /// Given up as soon as the graphics chip has them.
    std::vector<Level> _levels;
    size_t _uploadedLevels = 0;
    int _uploadedRows = 0;
    std::vector<Part> _parts;
    unsigned _gpuName = 0;
    int _context = 0;
};

} // namespace Engine
