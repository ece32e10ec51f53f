#include "SpriteFile.h"

#include "Support/Exception.h"

#include <algorithm>
#include <fstream>
#include <sstream>
#include <zstd.h>

namespace ContentBuilder {

namespace {

/// All phones support textures of this size.
constexpr int LargestSize = 2048;

/// Larger pictures get a texture of their own: they waste space on shared ones, or don't fit.
constexpr int LargestSharedArea = 512 * 512;
constexpr int LongestSharedSide = 1024;

/// The number of sizes of a picture, each half the one before, so that large drawings stay smooth when they are shown
/// small.
constexpr int Levels = 3;

/// Pictures are multiples of the smallest level's pixels.
constexpr int Grid = 1 << (Levels - 1);

int UpToGrid(int size)
{
    return (size + Grid - 1) / Grid * Grid;
}

/// The distance of a sprite from the edge of its picture, where its neighbours begin.
int MarginOf(const SpriteSource& sprite)
{
    return sprite.IsAlone ? 0 : sprite.IsTile ? Grid : Grid / 2;
}

/// Extends the sprite's outermost pixels around it, so that its neighbours don't show at its edges.
void Extrude(Picture& picture, int margin, const Picture& sprite)
{
    for (int y = 0; y < picture.Height; ++y) {
        for (int x = 0; x < picture.Width; ++x) {
            const uint8_t* from = picture.At(
                std::clamp(x, margin, margin + sprite.Width - 1), std::clamp(y, margin, margin + sprite.Height - 1));
            std::copy_n(from, 4, picture.At(x, y));
        }
    }
}

/// The picture and its smaller levels in the container that graphics tools call KTX, the lowest row first.
std::string ToKtx(Picture picture)
{
    std::string bytes("\xABKTX 11\xBB\r\n\x1A\n", 12);
    const auto add = [&bytes](std::initializer_list<uint32_t> numbers) {
        bytes.append(reinterpret_cast<const char*>(numbers.begin()), numbers.size() * sizeof(uint32_t));
    };
    constexpr uint32_t ubyte = 0x1401, rgba = 0x1908, rgba8 = 0x8058;
    add({0x04030201, ubyte, 1, rgba, rgba8, rgba, uint32_t(picture.Width), uint32_t(picture.Height), 0, 0, 1, Levels,
        0});
    for (int level = 0; level < Levels; ++level) {
        if (level > 0)
            picture = Halve(picture);
        add({uint32_t(picture.Pixels.size())});
        for (int y = picture.Height - 1; y >= 0; --y)
            bytes.append(reinterpret_cast<const char*>(picture.At(0, y)), size_t(picture.Width) * 4);
    }
    return bytes;
}

void WriteCompressed(const std::filesystem::path& file, const std::string& bytes)
{
    // Higher levels take three times as long and save another seventh.
    constexpr int Strength = 15;
    const std::unique_ptr<ZSTD_CCtx, size_t (*)(ZSTD_CCtx*)> compressor(ZSTD_createCCtx(), ZSTD_freeCCtx);
    ZSTD_CCtx_setParameter(compressor.get(), ZSTD_c_compressionLevel, Strength);
    // A checksum, so that damaged files are detected.
    ZSTD_CCtx_setParameter(compressor.get(), ZSTD_c_checksumFlag, 1);
    std::string compressed(ZSTD_compressBound(bytes.size()), '\0');
    const size_t size
        = ZSTD_compress2(compressor.get(), compressed.data(), compressed.size(), bytes.data(), bytes.size());
    std::filesystem::create_directories(file.parent_path());
    std::ofstream stream(file, std::ios::binary);
    if (ZSTD_isError(size) || !stream.write(compressed.data(), long(size)).flush())
        throw Support::Exception("\"" + file.string() + "\" cannot be written");
}

} // namespace

std::string WriteSprite(const SpriteSource& sprite, const PaintedSprite& painted, const std::filesystem::path& folder)
{
    const int margin = MarginOf(sprite);
    const Picture& image = painted.Image;
    Picture picture(UpToGrid(image.Width + 2 * margin), UpToGrid(image.Height + 2 * margin));
    if (picture.Width > LargestSize || picture.Height > LargestSize)
        throw Support::Exception("\"" + sprite.Name + "\" is too large");
    DrawOver(picture, image, margin, margin);
    if (sprite.IsTile || sprite.IsAlone)
        Extrude(picture, margin, image);

    const auto& [borderTop, borderRight, borderBottom, borderLeft] = sprite.Border;
    const bool isShared = !sprite.IsAlone && picture.Width * picture.Height <= LargestSharedArea
        && std::max(picture.Width, picture.Height) <= LongestSharedSide;
    const std::string kind = isShared ? "sprites" : "textures";
    // The place is that of the rectangle, without its bleed.
    const auto [bleedLeft, bleedBottom, bleedRight, bleedTop] = painted.Bleed;
    std::ostringstream line;
    line << sprite.Name << ' ' << kind << ' ' << margin + bleedLeft << ' '
         << picture.Height - margin - image.Height + bleedBottom << ' ' << image.Width - bleedLeft - bleedRight << ' '
         << image.Height - bleedBottom - bleedTop;
    for (const int bleed : painted.Bleed)
        line << ' ' << bleed;
    for (const float border : {borderLeft, borderBottom, borderRight, borderTop})
        line << ' ' << border * painted.Scale;
    line << ' ' << sprite.Pivot[0] << ' ' << sprite.Pivot[1] << ' ' << sprite.Units * sprite.Resolution << '\n';

    WriteCompressed(folder / kind / (sprite.Name + ".ktx.zst"), ToKtx(std::move(picture)));
    return line.str();
}

} // namespace ContentBuilder
