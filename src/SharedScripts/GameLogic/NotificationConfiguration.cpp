/*
 * Binds the two reminder settings, a minimum time in seconds and a list of delays in days, to
 * their JSON names.
 */
#include "GameLogic/NotificationConfiguration.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

JsonInfo NotificationConfiguration::GetJsonInfo()
{
    using Self = NotificationConfiguration;
    return Describe<Self>("NotificationConfiguration")
        .Member("minimumTimeSecondsBeforeNotifications", &Self::MinimumTimeSecondsBeforeNotifications)
        .Member("comebackMessageDelaysDays", &Self::ComebackMessageDelaysDays);
}

} // namespace GameLogic
