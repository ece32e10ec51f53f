/*
 * Registers the area with the current world's Pointers while it is enabled and tests whether a
 * world point hits it.
 */
#include "PointerArea.h"

#include "Engine/Core/SceneObject.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "Pointers.h"

namespace Engine {

DESCRIBE_CLASS(PointerArea)
{
    describe.Field("size", &PointerArea::_size)
        .Field("offset", &PointerArea::_offset)
        .Field("round", &PointerArea::_isRound);
}

void PointerArea::OnEnable()
{
    World::Current().Part<Pointers>().Add(*this);
}

void PointerArea::OnDisable()
{
    World::Current().Part<Pointers>().Remove(*this);
}

bool PointerArea::Contains(Vector2 worldPoint) const
{
    const std::optional<Vector2> point = Object().PlanePointAt(worldPoint);
    // Without a matching point on the object's plane there is nothing to hit.
    if (!point)
        return false;
    const Vector2 away = *point - _offset;
    // Compared without a division, so that an empty area contains nothing.
    const Vector2 half = _size * 0.5f;
    if (std::abs(away.X) >= half.X || std::abs(away.Y) >= half.Y)
        return false;
    // Dividing by the half size turns the ellipse into a unit circle; the test above guarantees
    // halves above 0.
    return !_isRound || (away / half).SquaredLength() < 1;
}

} // namespace Engine
