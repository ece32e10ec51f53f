#pragma once

#include "GameLogic/Bag.h"
#include "GameLogic/Profile/PersonalData.h"
#include "Support/BsonObjectId.h"

namespace GameLogic {

/// The public data of a player.
class PlayerData {
public:
    PlayerData() = default;
    PlayerData(BsonObjectId id, PlayerName name, AvatarConfigId avatarId, int trophies)
        : Id(std::move(id)), Name(std::move(name)), AvatarId(std::move(avatarId)), Trophies(trophies)
    {
    }

    BsonObjectId Id;
    PlayerName Name;
    AvatarConfigId AvatarId;
    int Trophies = 0;

    /// A plain copy, for derived classes.
    PlayerData AsPlayerData() const { return *this; }
    void UpdateFrom(const PlayerData& other) { *this = other; }
    bool SamePlayerData(const PlayerData& other) const;

    static JsonInfo GetJsonInfo();
};

/// A gain or payment of the last days, as the server reports it.
class RecentActivityEntry {
public:
    /// Seconds.
    int64_t Time = 0;
    int64_t EpochTimeMs = 0;
    std::string Source;
    std::string Target;
    Bag Resources;

    static JsonInfo GetJsonInfo();
};

} // namespace GameLogic
