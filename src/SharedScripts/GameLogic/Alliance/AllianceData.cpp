#include "GameLogic/Alliance/AllianceData.h"

#include "GameLogic/Alliance/AllianceEvent.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

const JsonInfo& AllianceSummary::GetJsonInfo()
{
    static const JsonInfo info = Describe<AllianceSummary>("AllianceSummary")
                                     .Member("id", &AllianceSummary::Id)
                                     .Member("name", &AllianceSummary::Name)
                                     .Member("symbolId", &AllianceSummary::SymbolId)
                                     .Member("flagId", &AllianceSummary::FlagId);
    return info;
}

const JsonInfo& AllianceDataForOtherAlliance::GetJsonInfo()
{
    using Alliance = AllianceDataForOtherAlliance;
    static const JsonInfo info = Describe<Alliance, AllianceSummary>("AllianceDataForOtherAlliance")
                                     .Member("description", &Alliance::Description)
                                     .Member("leaderName", &Alliance::LeaderName)
                                     .Member("language", &Alliance::Language)
                                     .Member("score", &Alliance::Score)
                                     .Member("hordeScore", &Alliance::HordeScore)
                                     .Member("trophies", &Alliance::Trophies)
                                     .Member("membersCount", &Alliance::MembersCount)
                                     .Member("trophyRequirement", &Alliance::TrophyRequirement)
                                     .Member("type", &Alliance::Type);
    return info;
}

const JsonInfo& AllianceDataForOwnAlliance::GetJsonInfo()
{
    using Alliance = AllianceDataForOwnAlliance;
    static const JsonInfo info = Describe<Alliance, AllianceDataForOtherAlliance>("AllianceDataForOwnAlliance")
                                     .Member("rank", &Alliance::Rank)
                                     .Member("infoEditingEnabled", &Alliance::InfoEditingEnabled)
                                     .Member("canAttackHorde", &Alliance::CanAttackHorde)
                                     .Member("hordeState", &Alliance::HordeState, Optional);
    return info;
}

const JsonInfo& AllianceMember::GetJsonInfo()
{
    static const JsonInfo info = Describe<AllianceMember, PlayerData>("AllianceMember")
                                     .Member("rank", &AllianceMember::Rank)
                                     .Member("joinedAt", &AllianceMember::JoinedAt)
                                     .Member("isOnline", &AllianceMember::IsOnline);
    return info;
}

const JsonInfo& AllianceMembershipSummary::GetJsonInfo()
{
    static const JsonInfo info = Describe<AllianceMembershipSummary>("AllianceMembershipSummary")
                                     .Member("alliance", &AllianceMembershipSummary::Alliance)
                                     .Member("rank", &AllianceMembershipSummary::Rank)
                                     .Member("joinedAt", &AllianceMembershipSummary::JoinedAt);
    return info;
}

const JsonInfo& AllianceChatMessage::GetJsonInfo()
{
    static const JsonInfo info = Describe<AllianceChatMessage>("AllianceChatMessage")
                                     .Member("time", &AllianceChatMessage::Time)
                                     .Member("name", &AllianceChatMessage::Name)
                                     .Member("playerId", &AllianceChatMessage::PlayerId)
                                     .Member("text", &AllianceChatMessage::Text)
                                     .Member("allianceId", &AllianceChatMessage::AllianceId)
                                     .Member("avatar", &AllianceChatMessage::Avatar)
                                     .Member("trophies", &AllianceChatMessage::Trophies);
    return info;
}

const JsonInfo& DamageByPlayerData::GetJsonInfo()
{
    static const JsonInfo info = Describe<DamageByPlayerData>("DamageByPlayerData")
                                     .Member("playerData", &DamageByPlayerData::PlayerData, Optional)
                                     .Member("damage", &DamageByPlayerData::Damage);
    return info;
}

const JsonInfo& AllianceEvent::GetJsonInfo()
{
    static const JsonInfo info = Describe<AllianceEvent>("AllianceEvent")
                                     .Member("timestamp", &AllianceEvent::Timestamp)
                                     .Member("type", &AllianceEvent::Type)
                                     .Member("sourcePlayer", &AllianceEvent::SourcePlayer, Optional)
                                     .Member("targetPlayer", &AllianceEvent::TargetPlayer, Optional)
                                     .Member("params", &AllianceEvent::Params, Optional);
    return info;
}

} // namespace GameLogic
