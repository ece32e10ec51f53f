#include "GameLogic/Battle/ColliderConfiguration.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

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

const JsonInfo& ColliderConfiguration::GetJsonInfo()
{
    static const JsonInfo info = Describe<ColliderConfiguration>("ColliderConfiguration")
                                     .TypeTag<&ColliderConfiguration::GetColliderType>("colliderType",
                                         {{ColliderType::Circle, CircleColliderConfiguration::GetJsonInfo},
                                             {ColliderType::Box, BoxColliderConfiguration::GetJsonInfo},
                                             {ColliderType::Ray, RayColliderConfiguration::GetJsonInfo}})
                                     .Member("isTrigger", &ColliderConfiguration::IsTrigger);
    return info;
}

const JsonInfo& CircleColliderConfiguration::GetJsonInfo()
{
    static const JsonInfo info
        = Describe<CircleColliderConfiguration, ColliderConfiguration>("CircleColliderConfiguration");
    return info;
}

const JsonInfo& BoxColliderConfiguration::GetJsonInfo()
{
    using Box = BoxColliderConfiguration;
    static const JsonInfo info = Describe<Box, ColliderConfiguration>("BoxColliderConfiguration")
                                     .Member("width", &Box::Width)
                                     .Member("height", &Box::Height);
    return info;
}

const JsonInfo& RayColliderConfiguration::GetJsonInfo()
{
    using Ray = RayColliderConfiguration;
    static const JsonInfo info = Describe<Ray, ColliderConfiguration>("RayColliderConfiguration")
                                     .Member("direction", &Ray::Direction, Optional)
                                     .Member("range", &Ray::Range, Optional);
    return info;
}

} // namespace GameLogic
