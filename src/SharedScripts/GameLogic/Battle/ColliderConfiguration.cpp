/*
 * Resizes collider shapes and describes their JSON form. The base description lists the three
 * kinds under one type tag, and each kind builds on it with just its own fields.
 */
#include "GameLogic/Battle/ColliderConfiguration.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

// A 4 by 2 box with size 6 becomes 6 by 3, so a box needs a width other than zero. For a ray the
// size is the full thickness, which its constructor halves.
ColliderConfiguration ColliderConfiguration::WithSize(Fix size) const
{
    switch (Type) {
    case ColliderType::Circle:
        return CircleColliderConfiguration(IsTrigger, size / 2);
    case ColliderType::Box:
        return BoxColliderConfiguration(IsTrigger, size, size * Height / Width);
    default:
        return RayColliderConfiguration(IsTrigger, Direction, Range, size);
    }
}

JsonInfo ColliderConfiguration::GetJsonInfo()
{
    return Describe<ColliderConfiguration>("ColliderConfiguration")
        .TypeTag<&ColliderConfiguration::GetColliderType, CircleColliderConfiguration, BoxColliderConfiguration,
            RayColliderConfiguration>("colliderType")
        .Member("isTrigger", &ColliderConfiguration::IsTrigger);
}

JsonInfo CircleColliderConfiguration::GetJsonInfo()
{
    // The radius has no member, so a loaded circle has radius zero until WithSize makes a sized
    // copy.
    return Describe<CircleColliderConfiguration, ColliderConfiguration>("CircleColliderConfiguration");
}

JsonInfo BoxColliderConfiguration::GetJsonInfo()
{
    using Box = BoxColliderConfiguration;
    return Describe<Box, ColliderConfiguration>("BoxColliderConfiguration")
        .Member("width", &Box::Width)
        .Member("height", &Box::Height);
}

JsonInfo RayColliderConfiguration::GetJsonInfo()
{
    using Ray = RayColliderConfiguration;
    return Describe<Ray, ColliderConfiguration>("RayColliderConfiguration")
        .Member("direction", &Ray::Direction, Optional)
        .Member("range", &Ray::Range, Optional);
}

} // namespace GameLogic
