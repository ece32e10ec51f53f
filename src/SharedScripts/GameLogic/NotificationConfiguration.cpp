#include "GameLogic/NotificationConfiguration.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

const JsonInfo& NotificationConfiguration::GetJsonInfo()
{
    using Self = NotificationConfiguration;
    static const JsonInfo info
        = Describe<Self>("NotificationConfiguration")
              .Member("minimumTimeSecondsBeforeNotifications", &Self::MinimumTimeSecondsBeforeNotifications)
              .Member("comebackMessageDelaysDays", &Self::ComebackMessageDelaysDays);
    return info;
}

} // namespace GameLogic
