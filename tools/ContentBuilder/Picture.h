#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

namespace ContentBuilder {

/// Pixels in rows from the top, four bytes each: red, green, blue, alpha. The colours are multiplied by the alpha.
struct Picture {
    int Width = 0;
    int Height = 0;
    std::vector<uint8_t> Pixels;

    Picture() = default;
    Picture(int width, int height) : Width(width), Height(height), Pixels(size_t(width) * size_t(height) * 4) { }

    uint8_t* At(int x, int y) { return &Pixels[(size_t(y) * size_t(Width) + size_t(x)) * 4]; }
    const uint8_t* At(int x, int y) const { return &Pixels[(size_t(y) * size_t(Width) + size_t(x)) * 4]; }
};

/// Draws the top picture over the other one, with its upper left corner at that place, and clips it.
void DrawOver(Picture& picture, const Picture& top, int left, int upper);

/// The picture in another size; every new pixel is the mean of the area that it covers, or lies smoothly between its
/// neighbours when the picture grows.
Picture Resize(const Picture& picture, int width, int height);

/// Adds a rim of ink of that width, and the same shape again further down, both in pixels. The picture must have room
/// for them.
void AddRim(Picture& picture, float width, float drop);

/// Makes it dark and nearly colourless.
void Fade(Picture& picture);

/// Half the size in both directions.
Picture Halve(const Picture& picture);

} // namespace ContentBuilder
