/*
 * Describes the JSON form of public player data and activity entries, and compares two sets of
 * player data field by field.
 */
#include "GameLogic/Profile/PlayerData.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

JsonInfo PlayerData::GetJsonInfo()
{
    // The name is marked IgnoreInHash, yet SamePlayerData compares it. Trophies may be missing.
    return Describe<PlayerData>("PlayerData")
        .Member("id", &PlayerData::Id)
        .Member("name", &PlayerData::Name, IgnoreInHash)
        .Member("avatarId", &PlayerData::AvatarId)
        .Member("trophies", &PlayerData::Trophies, Optional);
}

JsonInfo RecentActivityEntry::GetJsonInfo()
{
    return Describe<RecentActivityEntry>("RecentActivityEntry")
        .Member("time", &RecentActivityEntry::Time)
        .Member("epochTimeMs", &RecentActivityEntry::EpochTimeMs)
        .Member("source", &RecentActivityEntry::Source)
        .Member("target", &RecentActivityEntry::Target)
        .Member("resources", &RecentActivityEntry::Resources);
}

bool PlayerData::SamePlayerData(const PlayerData& other) const
{
    // A new field must be added here too, or a change to it goes unnoticed.
    return Name == other.Name && Id == other.Id && AvatarId == other.AvatarId && Trophies == other.Trophies;
}

} // namespace GameLogic
