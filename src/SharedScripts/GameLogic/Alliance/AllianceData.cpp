/*
 * Ties the fields of the alliance types, and of AllianceEvent, to the JSON keys used with the
 * server. The keys are the contract: a C++ field can be renamed freely, but a changed key no
 * longer matches the server's data. The views of an alliance build on each other, from the summary
 * through the public view to the members' view, and each description lists only what its own class
 * adds.
 */
#include "GameLogic/Alliance/AllianceData.h"

#include "GameLogic/Alliance/AllianceEvent.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

JsonInfo AllianceSummary::GetJsonInfo()
{
    return Describe<AllianceSummary>("AllianceSummary")
        .Member("id", &AllianceSummary::Id)
        .Member("name", &AllianceSummary::Name)
        .Member("symbolId", &AllianceSummary::SymbolId)
        .Member("flagId", &AllianceSummary::FlagId);
}

JsonInfo AllianceDataForOtherAlliance::GetJsonInfo()
{
    using Alliance = AllianceDataForOtherAlliance;
    // The second template argument names the base, whose description supplies "id", "name",
    // "symbolId" and "flagId". A new field of the summary belongs there, not here.
    return Describe<Alliance, AllianceSummary>("AllianceDataForOtherAlliance")
        .Member("description", &Alliance::Description)
        .Member("leaderName", &Alliance::LeaderName)
        .Member("language", &Alliance::Language)
        .Member("score", &Alliance::Score)
        .Member("hordeScore", &Alliance::HordeScore)
        .Member("trophies", &Alliance::Trophies)
        .Member("membersCount", &Alliance::MembersCount)
        .Member("trophyRequirement", &Alliance::TrophyRequirement)
        .Member("type", &Alliance::Type);
}

JsonInfo AllianceDataForOwnAlliance::GetJsonInfo()
{
    using Alliance = AllianceDataForOwnAlliance;
    // With both bases this makes 17 keys: 4 of the summary, 9 of the public view and 4 here. Only
    // "hordeState" may be missing, which leaves the Ref empty, so test it before use.
    return Describe<Alliance, AllianceDataForOtherAlliance>("AllianceDataForOwnAlliance")
        .Member("rank", &Alliance::Rank)
        .Member("infoEditingEnabled", &Alliance::InfoEditingEnabled)
        .Member("canAttackHorde", &Alliance::CanAttackHorde)
        .Member("hordeState", &Alliance::HordeState, Optional);
}

JsonInfo AllianceMember::GetJsonInfo()
{
    return Describe<AllianceMember, PlayerData>("AllianceMember")
        .Member("rank", &AllianceMember::Rank)
        .Member("joinedAt", &AllianceMember::JoinedAt)
        .Member("isOnline", &AllianceMember::IsOnline);
}

JsonInfo AllianceMembershipSummary::GetJsonInfo()
{
    // The summary is a member here, not a base, so its fields are nested under "alliance" instead
    // of standing beside "rank".
    return Describe<AllianceMembershipSummary>("AllianceMembershipSummary")
        .Member("alliance", &AllianceMembershipSummary::Alliance)
        .Member("rank", &AllianceMembershipSummary::Rank)
        .Member("joinedAt", &AllianceMembershipSummary::JoinedAt);
}

JsonInfo AllianceChatMessage::GetJsonInfo()
{
    return Describe<AllianceChatMessage>("AllianceChatMessage")
        .Member("time", &AllianceChatMessage::Time)
        .Member("name", &AllianceChatMessage::Name)
        .Member("playerId", &AllianceChatMessage::PlayerId)
        .Member("text", &AllianceChatMessage::Text)
        .Member("allianceId", &AllianceChatMessage::AllianceId)
        .Member("avatar", &AllianceChatMessage::Avatar)
        .Member("trophies", &AllianceChatMessage::Trophies);
}

JsonInfo DamageByPlayerData::GetJsonInfo()
{
    // Damage can arrive without a player. The Ref is then empty and has to be tested before a name
    // is read from it.
    return Describe<DamageByPlayerData>("DamageByPlayerData")
        .Member("playerData", &DamageByPlayerData::PlayerData, Optional)
        .Member("damage", &DamageByPlayerData::Damage);
}

JsonInfo AllianceEvent::GetJsonInfo()
{
    // Only time and type are expected in every event. Whoever turns an event into text has to cope
    // with either player or the parameters missing.
    return Describe<AllianceEvent>("AllianceEvent")
        .Member("timestamp", &AllianceEvent::Timestamp)
        .Member("type", &AllianceEvent::Type)
        .Member("sourcePlayer", &AllianceEvent::SourcePlayer, Optional)
        .Member("targetPlayer", &AllianceEvent::TargetPlayer, Optional)
        .Member("params", &AllianceEvent::Params, Optional);
}

} // namespace GameLogic
