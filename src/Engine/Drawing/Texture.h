#pragma once

#include "Engine/Core/Asset.h"
#include "Engine/Core/FileBytes.h"
#include "Engine/Math/Color.h"
#include "Engine/Math/Vector2.h"

#include <deque>
#include <span>
#include <vector>

namespace Engine {

/// How a stretched texture is sampled.
enum class TextureFilter { Smooth, Point };

/// A picture that can be drawn. Row 0 is at the bottom. It is uploaded on first use.
class Texture : public Asset {
    DESCRIBED_CLASS(Texture, Asset);

public:
    /// White until it gets its pixels.
    Texture(int width, int height, TextureFilter filter = TextureFilter::Point);
    ~Texture() override;

    int Width() const { return _width; }
    int Height() const { return _height; }
    Vector2 Size() const { return {float(_width), float(_height)}; }

    /// Takes one colour for each pixel.
    void SetPixels(std::span<const Color> colors);

    /// For the drawing code: one byte a pixel (a distance field), or four with premultiplied alpha.
    enum class Format { Distances, Colors };
    struct Level {
        int Width, Height;
        FileBytes Bytes;
    };
    /// The picture and its smaller versions, each half the size of the one before.
    Texture(Format format, std::vector<Level> levels);
    /// Without pixels until its parts are set.
    Texture(Format format, int width, int height, int levelCount);
    /// Replaces a part of the picture or of a smaller version.
    void SetPart(int x, int y, Level pixels, int level = 0);
    /// The GPU memory that all textures take, in bytes.
    static size_t TotalSize() { return _totalSize; }

    /// Uploads the next part of the picture.
    bool WarmUp() override;
    /// Binds it to that texture unit.
    void Bind(int unit);

protected:
    unsigned GpuName() const { return _gpuName; }
    bool IsOnGpu() const;

private:
    size_t SizeInBytes() const;
    void MakeGpuTexture();

    /// Pixels that are still to be uploaded.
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
    /// How many rows of the first part were uploaded.
    int _uploadedRows = 0;
    unsigned _gpuName = 0;
    int _context = 0;
};

} // namespace Engine
