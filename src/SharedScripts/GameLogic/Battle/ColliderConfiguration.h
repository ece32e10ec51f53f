#pragma once

#include "Support/Enum.h"
#include "Support/FixVector2.h"

namespace Support {
class JsonInfo;
}

namespace GameLogic {

using namespace Support;

DEFINE_ENUM(ColliderType, Circle, Box, Ray);

/// A shape without a position: a circle, a box along the axes, or a ray, which is a segment with a thickness. A trigger
/// only reports what it touches; other shapes push it away.
///
/// The kinds add no data of their own, so a shape is a plain value: battles make new ones in every tick.
class ColliderConfiguration {
public:
    ColliderType Type = ColliderType::Circle;
    bool IsTrigger = false;

    // A circle. Its size always comes from the entity or weapon that uses it.
    Fix Radius;

    // A box.
    Fix Width;
    Fix Height;

    // A ray: from its owner's position along the unit vector, thickened on both sides.
    FixVector2 Direction;
    Fix Range;
    Fix HalfWidth;

    constexpr ColliderConfiguration() = default;

    ColliderType GetColliderType() const { return Type; }
    FixVector2 HalfDimensions() const { return FixVector2(Width, Height) / 2; }

    /// The same kind of shape, as wide as the size. A box keeps its proportions.
    ColliderConfiguration WithSize(Fix size) const;

    static JsonInfo GetJsonInfo();

protected:
    constexpr ColliderConfiguration(ColliderType type, bool isTrigger) : Type(type), IsTrigger(isTrigger) { }
};

class CircleColliderConfiguration final : public ColliderConfiguration {
public:
    constexpr explicit CircleColliderConfiguration(bool isTrigger = false, Fix radius = Fix::Zero)
        : ColliderConfiguration(ColliderType::Circle, isTrigger)
    {
        Radius = radius;
    }

    static JsonInfo GetJsonInfo();
};

class BoxColliderConfiguration final : public ColliderConfiguration {
public:
    constexpr explicit BoxColliderConfiguration(bool isTrigger = false, Fix width = Fix::Zero, Fix height = Fix::Zero)
        : ColliderConfiguration(ColliderType::Box, isTrigger)
    {
        Width = width;
        Height = height;
    }

    static JsonInfo GetJsonInfo();
};

class RayColliderConfiguration final : public ColliderConfiguration {
public:
    constexpr explicit RayColliderConfiguration(
        bool isTrigger = false, FixVector2 direction = FixVector2::Zero, Fix range = Fix::Zero, Fix width = Fix::Zero)
        : ColliderConfiguration(ColliderType::Ray, isTrigger)
    {
        Direction = direction;
        Range = range;
        HalfWidth = width / 2;
    }

    static JsonInfo GetJsonInfo();
};

} // namespace GameLogic
