/*
 * Reads single pixels of a picture as colours from 0 to 1 and writes the whole picture to a PNG
 * file through libpng.
 */
#include "PixelImage.h"

#include "Support/Exception.h"

#include <png.h>

namespace Engine {

Color PixelImage::At(int x, int y) const
{
    // At width 10, the pixel (3, 2) starts at byte (20 + 3) * 4 = 92.
    const uint8_t* pixel = &Bytes.at((size_t(y) * size_t(Width) + size_t(x)) * 4);
    return Color {float(pixel[0]), float(pixel[1]), float(pixel[2]), float(pixel[3])} * (1 / 255.0f);
}

void PixelImage::SavePng(const std::string& file) const
{
    png_image image {};
    image.version = PNG_IMAGE_VERSION;
    image.width = png_uint_32(Width);
    image.height = png_uint_32(Height);
    image.format = PNG_FORMAT_RGBA;
    // The row stride of 0 means rows without padding, so Bytes must hold Width * Height * 4 bytes.
    if (!png_image_write_to_file(&image, file.c_str(), 0, Bytes.data(), 0, nullptr))
        throw Support::Exception("The picture cannot be saved: " + std::string(image.message));
}

} // namespace Engine
