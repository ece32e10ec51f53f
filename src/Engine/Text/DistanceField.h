#pragma once

#include "Engine/Math/Vector2.h"

#include <cstdint>
#include <vector>

namespace Engine {

/// A closed shape, given by the line segments of its outlines. Points with a winding number other than 0 are inside.
struct Shape {
    struct Line {
        Vector2 From, To;
    };
    std::vector<Line> Lines;
};

/// A shape stored as each pixel's distance from its edge, so that it stays sharp at every size and can be drawn with a
/// wider or narrower edge. The byte is 255 at the reach inside the shape, 0 at the reach outside.
struct DistanceField {
    int Width = 0;
    int Height = 0;
    /// Row 0 is at the bottom.
    std::vector<uint8_t> Distances;
};

/// The pixel at the lower left corner covers the point origin to origin + (1, 1) of the shape's space.
DistanceField MakeDistanceField(const Shape& shape, Vector2 origin, int width, int height, float reach);

} // namespace Engine
