#pragma once

#include "GameLogic/Bag.h"
#include "Support/IndexedDictionary.h"

namespace GameLogic {

class AvatarConfiguration {
public:
    AvatarConfigId Id;

    static JsonInfo GetJsonInfo();
};

/// Names, avatars and blocked players.
class ProfileConfiguration {
public:
    /// By the number of earlier changes of the name.
    List<Bag> RenameCosts;
    bool SkipTutorial = false;
    bool SendFeedbackButton = false;
    int MinPlayerNameLength = 0;
    int MaxPlayerNameLength = 0;
    IndexedDictionary<AvatarConfigId, Ref<AvatarConfiguration>> Avatars;
    int MaxBlockedPlayers = 0;
    /// Seconds.
    int64_t UnblockPlayerCooldown = 0;

    static JsonInfo GetJsonInfo();
};

} // namespace GameLogic
