#pragma once

#include "Engine/Math/Vector2.h"

#include <cstdint>
#include <vector>

namespace Engine {

/// A closed shape, as the straight pieces of its outlines. Whatever the outlines wind around is inside.
struct Shape {
    struct Line {
        Vector2 From, To;
    };
    std::vector<Line> Lines;
};

/// A shape stored as the distance of each pixel to its edge, so that it stays sharp at every size and can be drawn
/// wider or narrower. The byte is 255 at the reach inside the shape, 0 at the reach outside of it.
struct DistanceField {
    int Width = 0;
    int Height = 0;
    /// Row 0 is at the bottom.
    std::vector<uint8_t> Distances;
};

/// The pixel at the lower left corner covers the point origin to origin + (1, 1) of the shape's space.
DistanceField MakeDistanceField(const Shape& shape, Vector2 origin, int width, int height, float reach);

} // namespace Engine
