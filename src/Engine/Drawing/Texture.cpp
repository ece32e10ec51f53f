/*
 * Keeps pixels in a queue of parts and brings them to the GPU piece by piece. SetPart just queues;
 * WarmUp creates the GPU texture when the current context has none, then uploads one piece per
 * call, and Bind repeats it until the queue is empty. Textures can therefore be made and filled
 * before there is a context.
 */
#include "Texture.h"

#include "Engine/Data/Describe.h"
#include "GpuContext.h"

#include <GLES3/gl3.h>

namespace Engine {

DESCRIBE_CLASS(Texture) { }

size_t Texture::_totalSize = 0;

Texture::Texture(int width, int height, TextureFilter filter)
    : Texture(Format::Colors, std::max(1, width), std::max(1, height), 1)
{
    // Early enough, as the filter is read when the GPU texture is made.
    _filter = filter;
    SetPart(0, 0, {_width, _height, std::vector<uint8_t>(size_t(_width) * size_t(_height) * 4, 255)});
}

Texture::Texture(Format format, std::vector<Level> levels)
    : Texture(format, levels.at(0).Width, levels[0].Height, int(levels.size()))
{
    for (size_t i = 0; i < levels.size(); ++i)
        SetPart(0, 0, std::move(levels[i]), int(i));
}

Texture::Texture(Format format, int width, int height, int levelCount)
    : _width(width), _height(height), _levelCount(levelCount), _format(format)
{
    // Counted from construction on, whether or not the texture is on the GPU; the destructor
    // subtracts the same amount.
    _totalSize += SizeInBytes();
}

Texture::~Texture()
{
    _totalSize -= SizeInBytes();
    // A name from another context must not be deleted, since it could belong to a different
    // texture in the current one.
    if (IsOnGpu())
        glDeleteTextures(1, &_gpuName);
}

void Texture::SetPixels(std::span<const Color> colors)
{
    if (colors.size() != size_t(_width) * size_t(_height))
        throw Support::ArgumentException("The texture has another number of pixels.");
    std::vector<uint8_t> bytes;
    bytes.reserve(colors.size() * 4);
    for (const Color& color : colors) {
        // Multiplies by alpha, as the shaders expect: red at half alpha, (1, 0, 0, 0.5), becomes
        // (0.5, 0, 0, 0.5).
        const uint32_t pixel = Color {color.R * color.A, color.G * color.A, color.B * color.A, color.A}.ToBytes();
        for (int i = 0; i < 4; ++i)
            bytes.push_back(uint8_t(pixel >> 8 * i));
    }
    SetPart(0, 0, {_width, _height, std::move(bytes)});
}

void Texture::SetPart(int x, int y, Level pixels, int level)
{
    // Parts are uploaded in this order, so a later one overwrites an earlier one where they
    // overlap.
    _parts.push_back({x, y, std::move(pixels), level});
}

size_t Texture::SizeInBytes() const
{
    size_t pixels = 0;
    // No side falls below 1: 4 x 2 with three levels has 8 + 2 + 1 pixels.
    for (int level = 0; level < _levelCount; ++level)
        pixels += size_t(std::max(1, _width >> level)) * size_t(std::max(1, _height >> level));
    return pixels * (_format == Format::Colors ? 4 : 1);
}

void Texture::Bind(int unit)
{
    // Comes first, because WarmUp binds to the active unit, too.
    glActiveTexture(GLenum(GL_TEXTURE0 + unit));
    while (WarmUp()) { }
    glBindTexture(GL_TEXTURE_2D, _gpuName);
}

bool Texture::IsOnGpu() const
{
    return _gpuName && _context == GpuContext::Current();
}

void Texture::MakeGpuTexture()
{
    glGenTextures(1, &_gpuName);
    _context = GpuContext::Current();
    glBindTexture(GL_TEXTURE_2D, _gpuName);
    const bool isPoint = _filter == TextureFilter::Point;
    const GLint smaller = isPoint ? GL_NEAREST : _levelCount > 1 ? GL_LINEAR_MIPMAP_LINEAR : GL_LINEAR;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, smaller);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, isPoint ? GL_NEAREST : GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_MIRRORED_REPEAT);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_MIRRORED_REPEAT);
    // This storage has a fixed size and no content yet; the parts fill it.
    glTexStorage2D(GL_TEXTURE_2D, _levelCount, _format == Format::Colors ? GL_RGBA8 : GL_R8, _width, _height);
    _uploadedRows = 0;
}

bool Texture::WarmUp()
{
    if (!GpuContext::Current())
        return false;
    if (!IsOnGpu())
        MakeGpuTexture();
    if (_parts.empty())
        return false;
    constexpr size_t PieceSize = 1 << 18;
    const Part& part = _parts.front();
    const Level& pixels = part.Pixels;
    // Assumes rows without padding.
    const size_t rowSize = pixels.Bytes.Size() / size_t(pixels.Height);
    // At least one row, even if it exceeds the piece, and at most those left. Rows of 4096 bytes
    // go 64 at a time.
    const int rows = std::clamp(int(PieceSize / rowSize), 1, pixels.Height - _uploadedRows);
    glBindTexture(GL_TEXTURE_2D, _gpuName);
    // The default alignment of 4 would misread rows whose length isn't a multiple of 4, as
    // one-byte pixels can have.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexSubImage2D(GL_TEXTURE_2D, part.LevelIndex, part.X, part.Y + _uploadedRows, pixels.Width, rows,
        _format == Format::Colors ? GL_RGBA : GL_RED, GL_UNSIGNED_BYTE,
        pixels.Bytes.Data() + rowSize * size_t(_uploadedRows));
    _uploadedRows += rows;
    if (_uploadedRows == pixels.Height) {
        _parts.pop_front();
        _uploadedRows = 0;
    }
    // True asks for another call.
    return !_parts.empty();
}

} // namespace Engine
