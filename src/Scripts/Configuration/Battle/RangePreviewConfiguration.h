#pragma once

#include <numbers>

namespace GameLogic {

enum class Direction;

} // namespace GameLogic

namespace Client {

/// A flat shape on the battlefield that shows how far something reaches, in the shader's terms: one of the first three
/// values is 1.
struct RangePreviewConfiguration {
    float Square = 0;
    float Circle = 0;
    float Directional = 0;
    // A sector's edges in radians, counter-clockwise from the right.
    float AngleA = 0;
    float AngleB = 2 * std::numbers::pi_v<float>;
    /// In units of the world.
    float Range = 0;
};

struct CircleRangePreview : RangePreviewConfiguration {
    explicit CircleRangePreview(float range);
};

struct SquareRangePreview : RangePreviewConfiguration {
    /// The range is the length of a side.
    explicit SquareRangePreview(float range);
};

struct DirectionalRangePreview : RangePreviewConfiguration {
    /// The angle is in degrees, centred on the direction.
    DirectionalRangePreview(float range, GameLogic::Direction direction, int angle);
};

} // namespace Client
