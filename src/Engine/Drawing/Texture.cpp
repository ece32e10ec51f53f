#include "Texture.h"

#include "Engine/Data/Describe.h"
#include "GpuContext.h"

#include <GLES3/gl3.h>

namespace Engine {

DESCRIBE_CLASS(Texture) { }

Texture::Texture(int width, int height, TextureFilter filter)
    : _width(std::max(1, width)),
      _height(std::max(1, height)),
      _filter(filter),
      _levels {{_width, _height, std::vector<uint8_t>(size_t(_width) * size_t(_height) * 4, 255)}}
{
}

Texture::Texture(Format format, std::vector<Level> levels)
    : _width(levels.at(0).Width), _height(levels.at(0).Height), _format(format), _levels(std::move(levels))
{
}

Texture::Texture(int width, int height, Target) : _width(width), _height(height) { }

Texture::~Texture()
{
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
        const uint32_t pixel = Color {color.R * color.A, color.G * color.A, color.B * color.A, color.A}.ToBytes();
        for (int i = 0; i < 4; ++i)
            bytes.push_back(uint8_t(pixel >> 8 * i));
    }
    SetPart(0, 0, _width, _height, std::move(bytes));
}

void Texture::SetPart(int x, int y, int width, int height, std::vector<uint8_t> bytes)
{
    _parts.push_back({x, y, {width, height, std::move(bytes)}});
}

void Texture::Bind(int unit)
{
    glActiveTexture(GLenum(GL_TEXTURE0 + unit));
    while (WarmUp()) { }
    glBindTexture(GL_TEXTURE_2D, _gpuName);
    if (!_parts.empty())
        UploadParts();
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
    const GLint smaller = isPoint ? GL_NEAREST : _levels.size() > 1 ? GL_LINEAR_MIPMAP_LINEAR : GL_LINEAR;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, smaller);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, isPoint ? GL_NEAREST : GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    glTexStorage2D(
        GL_TEXTURE_2D, std::max(1, int(_levels.size())), _format == Format::Colors ? GL_RGBA8 : GL_R8, _width, _height);
    _uploadedLevels = 0;
    _uploadedRows = 0;
}

bool Texture::WarmUp()
{
    if (!GpuContext::Current())
        return false;
    if (!IsOnGpu())
        MakeGpuTexture();
    if (_levels.empty())
        return false;
    constexpr size_t PieceSize = 1 << 18;
    const Level& level = _levels[_uploadedLevels];
    const size_t rowSize = level.Bytes.Size() / size_t(level.Height);
    const int rows = std::clamp(int(PieceSize / rowSize), 1, level.Height - _uploadedRows);
    glBindTexture(GL_TEXTURE_2D, _gpuName);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexSubImage2D(GL_TEXTURE_2D, GLint(_uploadedLevels), 0, _uploadedRows, level.Width, rows,
        _format == Format::Colors ? GL_RGBA : GL_RED, GL_UNSIGNED_BYTE,
        level.Bytes.Data() + rowSize * size_t(_uploadedRows));
    _uploadedRows += rows;
    if (_uploadedRows == level.Height) {
        ++_uploadedLevels;
        _uploadedRows = 0;
    }
    if (_uploadedLevels == _levels.size())
        _levels = {};
    return !_levels.empty();
}

void Texture::UploadParts()
{
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    for (const Part& part : _parts) {
        glTexSubImage2D(GL_TEXTURE_2D, 0, part.X, part.Y, part.Pixels.Width, part.Pixels.Height,
            _format == Format::Colors ? GL_RGBA : GL_RED, GL_UNSIGNED_BYTE, part.Pixels.Bytes.Data());
    }
    _parts.clear();
}

} // namespace Engine
