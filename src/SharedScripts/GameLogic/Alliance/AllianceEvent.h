/*
 * Describes one event of an alliance and the texts that name its type. An event carries its type
 * as plain text, which is meant to be compared with the constants of AllianceEventType. Text that
 * matches none of them can still be held, so code that branches on the type needs a case for
 * unknown ones.
 */
#pragma once

#include "GameLogic/Ids.h"
#include "Support/List.h"
#include "Support/Ref.h"

namespace GameLogic {

// Declaring the class is enough here, as events hold players only through Ref. Code that reads a
// player's fields has to include the full type.
class PlayerData;

/// The types of events, as the server writes them.
struct AllianceEventType {
    // The values are matched exactly, including case, and do not always follow the constant's
    // name: HordeAppeared is "horde_created". Renaming a constant is harmless, but a changed value
    // no longer matches the server's events.
    static constexpr std::string_view JoinedAlliance = "join";
    static constexpr std::string_view LeftAlliance = "leave";
    static constexpr std::string_view KickedFromAlliance = "kick";
    static constexpr std::string_view DemotedMember = "demote";
    static constexpr std::string_view PromotedMember = "promote";
    static constexpr std::string_view ChangedAllianceName = "update_name";
    static constexpr std::string_view ChangedAllianceDescription = "update_description";
    static constexpr std::string_view ChangedAllianceSymbol = "update_symbol";
    static constexpr std::string_view ChangedAllianceLanguage = "update_language";
    static constexpr std::string_view ChangedAllianceRequiredTrophiesToJoin = "update_required_trophies";
    static constexpr std::string_view ChangedAllianceType = "update_type";
    static constexpr std::string_view LevelUp = "level_up";
    static constexpr std::string_view JoinRequestReceived = "join_request_received";
    static constexpr std::string_view JoinRequestAccepted = "join_request_accepted";
    static constexpr std::string_view JoinRequestRejected = "join_request_rejected";
    static constexpr std::string_view JoinRequestInvalidated = "join_request_invalidated";
    static constexpr std::string_view InactiveLeaderFirstNotification = "inactive_leader_first";
    static constexpr std::string_view InactiveLeaderFinalNotification = "inactive_leader_final";
    static constexpr std::string_view InactiveLeaderElection = "inactive_leader_election";
    static constexpr std::string_view InactiveLeaderNoActiveElders = "inactive_leader_no_active_elders";
    static constexpr std::string_view InactiveLeaderReturned = "inactive_leader_returned";
    static constexpr std::string_view HordeAppeared = "horde_created";
    static constexpr std::string_view HordeAttacked = "horde_attacked";
    static constexpr std::string_view HordeEscaped = "horde_escaped";
    static constexpr std::string_view HordeKilled = "horde_killed";
    static constexpr std::string_view HordeTopAttackers = "horde_top_attackers";
};

/// Something that happened in an alliance, for its chat.
class AllianceEvent {
public:
    /// Seconds of server time.
    int64_t Timestamp = 0;
    std::string Type;
    // Both players start empty and stay so if the JSON leaves them out.
    Ref<PlayerData> SourcePlayer;
    Ref<PlayerData> TargetPlayer;
    // No list and an empty list are different states, so check for the list and then its length
    // before reading an entry.
    std::optional<List<std::string>> Params;

    static JsonInfo GetJsonInfo();
};

} // namespace GameLogic
