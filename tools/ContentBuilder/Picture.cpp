/*
 * Does the pixel work for the sprites: blending, resizing, outlining, fading and halving. It
 * relies on premultiplied colours throughout: no colour value of a pixel exceeds its alpha, so
 * pixels can be averaged and blended channel by channel without transparent ones tinting the
 * result. Resize computes the weights for columns and rows once and applies them in two passes,
 * and AddRim builds the ink in a second picture and uses DrawOver to put the original on top.
 */
#include "Picture.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace ContentBuilder {

namespace {

constexpr std::array<int, 3> Ink = {0x2A, 0x17, 0x46};

/// The weights of the source pixels for one new pixel.
struct Share {
    // May be negative near the edge; Resize skips the pixels that lie outside.
    int First = 0;
    std::vector<float> Weights;
};

/// Catmull-Rom: sharp when a picture grows, without visible rings.
float Cubic(float x)
{
    x = std::fabs(x);
    // The weight is 1 at 0, 0.5625 at 0.5, 0 at 1 and -0.0625 at 1.5. Both formulas give 0 at 1,
    // so the curve has no jump. The negative part sharpens, but can push sums out of range.
    if (x < 1)
        return (1.5f * x - 2.5f) * x * x + 1;
    return x < 2 ? ((-0.5f * x + 2.5f) * x - 4) * x + 2 : 0;
}

// When a picture shrinks, the curve is stretched to cover all source pixels. From 4 to 2 pixels
// the step is 2, the first new pixel has its centre at 0.5, and its weights run from -3 to 4. From
// 2 to 4 the stretch stays 1, the centre is -0.25 and the weights run from -2 to 1.
std::vector<Share> SharesOf(int oldSize, int newSize)
{
    const float step = float(oldSize) / float(newSize);
    const float stretch = std::max(step, 1.f);
    std::vector<Share> shares(static_cast<size_t>(newSize));
    for (int i = 0; i < newSize; ++i) {
        const float centre = (float(i) + 0.5f) * step - 0.5f;
        Share& share = shares[size_t(i)];
        share.First = int(std::ceil(centre - 2 * stretch));
        float sum = 0;
        for (int from = share.First; float(from) <= centre + 2 * stretch; ++from) {
            share.Weights.push_back(Cubic((float(from) - centre) / stretch));
            sum += share.Weights.back();
        }
        // The weights must add up to 1, or an even area would change its brightness.
        for (float& weight : share.Weights)
            weight /= sum;
    }
    return shares;
}

} // namespace

void DrawOver(Picture& picture, const Picture& top, int left, int upper)
{
    // The loops start at the first row and column that fall on the picture, so a negative place is
    // allowed.
    for (int y = std::max(0, -upper); y < top.Height && y + upper < picture.Height; ++y) {
        for (int x = std::max(0, -left); x < top.Width && x + left < picture.Width; ++x) {
            const uint8_t* from = top.At(x, y);
            uint8_t* to = picture.At(x + left, y + upper);
            // The top colour already contains its alpha, so only the lower one is weighted. A top
            // value of 100 with alpha 128 over 200 gives 100 + 200 * 127 / 255 = 199. The alpha
            // follows the same formula.
            for (int i = 0; i < 4; ++i)
                to[i] = uint8_t(std::min(255, from[i] + to[i] * (255 - from[3]) / 255));
        }
    }
}

Picture Resize(const Picture& picture, int width, int height)
{
    const auto columns = SharesOf(picture.Width, width);
    const auto rows = SharesOf(picture.Height, height);
    // Resizes the rows, then the columns.
    std::vector<float> between(size_t(width) * size_t(picture.Height) * 4);
    for (int y = 0; y < picture.Height; ++y) {
        for (int x = 0; x < width; ++x) {
            float* sum = &between[(size_t(y) * size_t(width) + size_t(x)) * 4];
            const Share& share = columns[size_t(x)];
            for (size_t k = 0; k < share.Weights.size(); ++k) {
                const int from = share.First + int(k);
                // A pixel outside counts as transparent, because its weight stays in the sum that
                // SharesOf divided by. Opaque edges therefore soften a little.
                if (from < 0 || from >= picture.Width)
                    continue;
                for (int i = 0; i < 4; ++i)
                    sum[i] += share.Weights[k] * float(picture.At(from, y)[i]);
            }
        }
    }
    Picture result(width, height);
    for (int y = 0; y < height; ++y) {
        const Share& share = rows[size_t(y)];
        for (int x = 0; x < width; ++x) {
            std::array<float, 4> sum {};
            for (size_t k = 0; k < share.Weights.size(); ++k) {
                const int from = share.First + int(k);
                if (from < 0 || from >= picture.Height)
                    continue;
                for (size_t i = 0; i < 4; ++i)
                    sum[i] += share.Weights[k] * between[(size_t(from) * size_t(width) + size_t(x)) * 4 + i];
            }
            uint8_t* pixel = result.At(x, y);
            // Alpha comes first because it is the upper limit for the colours below. The clamps
            // catch what the negative weights overshoot, and adding 0.5 after them rounds without
            // passing 255.
            pixel[3] = uint8_t(std::clamp(sum[3], 0.f, 255.f) + 0.5f);
            for (size_t i = 0; i < 3; ++i)
                pixel[i] = uint8_t(std::clamp(sum[i], 0.f, float(pixel[3])) + 0.5f);
        }
    }
    return result;
}

void AddRim(Picture& picture, float width, float drop)
{
    struct Reach {
        int X, Y;
        float Cover;
    };
    std::vector<Reach> disc;
    const int radius = int(std::ceil(width));
    for (int y = -radius; y <= radius; ++y) {
        for (int x = -radius; x <= radius; ++x) {
            // The edge of the disc is smooth: with a width of 2, a pixel at distance 1 is covered
            // fully, at 2 by half and at 3 not at all.
            const float cover = std::clamp(width + 0.5f - std::hypot(float(x), float(y)), 0.f, 1.f);
            if (cover > 0)
                disc.push_back({x, y, cover});
        }
    }

    std::vector<float> rim(size_t(picture.Width) * size_t(picture.Height));
    for (int y = 0; y < picture.Height; ++y) {
        for (int x = 0; x < picture.Width; ++x) {
            const float alpha = float(picture.At(x, y)[3]);
            if (alpha == 0)
                continue;
            for (const Reach& reach : disc) {
                const int toX = x + reach.X, toY = y + reach.Y;
                if (toX < 0 || toY < 0 || toX >= picture.Width || toY >= picture.Height)
                    continue;
                float& place = rim[size_t(toY) * size_t(picture.Width) + size_t(toX)];
                // The strongest cover counts. A sum would make the smooth edge solid where many
                // pixels reach the same place.
                place = std::max(place, alpha * reach.Cover);
            }
        }
    }

    // A drop of 3.6 is split into 3 and 0.6, so a row takes 0.4 of the rim 3 rows above it and 0.6
    // of the one 4 rows above.
    const int wholeDrop = int(drop);
    const float rest = drop - float(wholeDrop);
    // Only the upper edge needs a check, as the drop is not negative and x stays within the
    // picture.
    const auto rimAt = [&](int x, int y) { return y < 0 ? 0.f : rim[size_t(y) * size_t(picture.Width) + size_t(x)]; };
    Picture below(picture.Width, picture.Height);
    for (int y = 0; y < picture.Height; ++y) {
        for (int x = 0; x < picture.Width; ++x) {
            const float lower = rimAt(x, y - wholeDrop) * (1 - rest) + rimAt(x, y - wholeDrop - 1) * rest;
            // Transparent parts, like wings and glass, have ink behind them, too.
            const float inside = std::min(255.f, 4 * float(picture.At(x, y)[3]));
            // An alpha of 64 or more in the picture is enough for solid ink behind it, while 10
            // gives 40, so faint edges stay smooth.
            const int alpha = int(std::max({rimAt(x, y), lower, inside}) + 0.5f);
            uint8_t* pixel = below.At(x, y);
            for (size_t i = 0; i < 3; ++i)
                pixel[i] = uint8_t(Ink[i] * alpha / 255);
            pixel[3] = uint8_t(alpha);
        }
    }
    DrawOver(below, picture, 0, 0);
    picture = std::move(below);
}

// Draws each colour towards its gray, then darkens it; alpha stays. Red 200 alone has a gray of
// 42.6 and becomes 61, 17, 17.
void Fade(Picture& picture)
{
    constexpr float Colour = 0.35f, Light = 0.62f;
    for (size_t i = 0; i < picture.Pixels.size(); i += 4) {
        uint8_t* pixel = &picture.Pixels[i];
        const float gray = 0.213f * pixel[0] + 0.715f * pixel[1] + 0.072f * pixel[2];
        for (int k = 0; k < 3; ++k)
            pixel[k] = uint8_t((gray + (pixel[k] - gray) * Colour) * Light + 0.5f);
    }
}

// Takes the mean of four pixels, rounded. An odd last row or column is dropped, so 5 becomes 2,
// but a side never falls below 1.
Picture Halve(const Picture& picture)
{
    Picture result(std::max(1, picture.Width / 2), std::max(1, picture.Height / 2));
    for (int y = 0; y < result.Height; ++y) {
        for (int x = 0; x < result.Width; ++x) {
            // The limits matter only for a side of one pixel, which is then counted twice.
            const int right = std::min(2 * x + 1, picture.Width - 1), lower = std::min(2 * y + 1, picture.Height - 1);
            const uint8_t* a = picture.At(2 * x, 2 * y);
            const uint8_t* b = picture.At(right, 2 * y);
            const uint8_t* c = picture.At(2 * x, lower);
            const uint8_t* d = picture.At(right, lower);
            uint8_t* pixel = result.At(x, y);
            for (int i = 0; i < 4; ++i)
                pixel[i] = uint8_t((a[i] + b[i] + c[i] + d[i] + 2) / 4);
        }
    }
    return result;
}

} // namespace ContentBuilder
