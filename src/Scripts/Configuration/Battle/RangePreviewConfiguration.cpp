/*
 * Turns a range into the values of RangePreviewConfiguration; each constructor sets the flag of
 * its own shape and leaves the other two at 0.
 */
#include "Configuration/Battle/RangePreviewConfiguration.h"

#include "GameLogic/Weapons/DirectionalArrowLikeWeapon.h"

namespace Client {

using GameLogic::Direction;

static float GetDirectionStartingAngleDegrees(Direction direction)
{
    switch (direction) {
    case Direction::Up:
        return 90;
    case Direction::Down:
        return -90;
    case Direction::Left:
        return 180;
    case Direction::Right:
        return 0;
    }
    throw Support::ArgumentOutOfRangeException("direction: " + Support::ToText(direction));
}

CircleRangePreview::CircleRangePreview(float range)
{
    Circle = 1;
    Range = range;
}

SquareRangePreview::SquareRangePreview(float range)
{
    Square = 1;
    // Half the side, so a side of 3 is stored as 1.5.
    Range = range / 2;
}

DirectionalRangePreview::DirectionalRangePreview(float range, Direction direction, int angle)
{
    constexpr float Radian = std::numbers::pi_v<float> / 180;
    // Up with an angle of 60 runs from 90 - 30 = 60 to 120 degrees. Left runs from 150 to 210,
    // without wrapping at 180.
    const float start = GetDirectionStartingAngleDegrees(direction) - float(angle) / 2;
    Directional = 1;
    AngleA = start * Radian;
    AngleB = (start + float(angle)) * Radian;
    Range = range;
}

} // namespace Client
