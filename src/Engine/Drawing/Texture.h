#pragma once

#include "Engine/Core/Asset.h"
#include "Engine/Core/FileBytes.h"
#include "Engine/Math/Color.h"
#include "Engine/Math/Vector2.h"

#include <deque>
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
    /// Without pixels until its parts are set.
    Texture(Format format, int width, int height, int levelCount);
    /// Replaces a part of the picture, or of one of its halves.
    void SetPart(int x, int y, Level pixels, int level = 0);
    /// What all textures together take on the graphics chip, in bytes.
    static size_t TotalSize() { return _totalSize; }

    /// Takes the next piece of its picture to the graphics chip.
    bool WarmUp() override;
    /// Makes it the texture of that unit of the graphics chip.
    void Bind(int unit);

protected:
    unsigned GpuName() const { return _gpuName; }
    bool IsOnGpu() const;

private:
    size_t SizeInBytes() const;
    void MakeGpuTexture();

    /// Pixels on their way to the graphics chip.
    struct Part {
        int X, Y;
        Level Pixels;
        int LevelIndex;
    };

    static size_t _totalSize;

    int _width;
    int _height;
    int _levelCount;
    Format _format;
    TextureFilter _filter = TextureFilter::Smooth;
    std::deque<Part> _parts;
    /// Of the first part.
    int _uploadedRows = 0;
    unsigned _gpuName = 0;
    int _context = 0;
};

} // namespace Engine
