#pragma once

#include "GameLogic/Ids.h"
#include "Support/List.h"

namespace GameLogic {

/// When the device reminds the player of the game.
class NotificationConfiguration {
public:
    int MinimumTimeSecondsBeforeNotifications = 0;
    List<int> ComebackMessageDelaysDays;

    static JsonInfo GetJsonInfo();
};

} // namespace GameLogic
