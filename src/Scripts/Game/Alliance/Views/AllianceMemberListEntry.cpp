/*
 * Fills one row of a member list with a member's profile, rank, trophies and online mark. Init
 * sets all of it anew, which lets AllianceInfoView reuse its rows for other members.
 */
#include "AllianceMemberListEntry.h"

#include "CommonUI/Texts/Language.h"
#include "Configuration/ConfigurationManager.h"
#include "Configuration/ProfileClientConfiguration.h"
#include "Engine/Data/Describe.h"
#include "GameLogic/Alliance/AllianceData.h"

namespace Client {

DESCRIBE_CLASS(AllianceMemberListEntry)
{
    describe.Field("avatar", &AllianceMemberListEntry::_avatar)
        .Field("online", &AllianceMemberListEntry::_onlineIndicator)
        .Field("name", &AllianceMemberListEntry::_name)
        .Field("rank", &AllianceMemberListEntry::_rank)
        .Field("trophies", &AllianceMemberListEntry::_trophies)
        .Requires<QorButton>();
}

void AllianceMemberListEntry::Init(
    const GameLogic::AllianceMember& member, ConfigurationManager& configurationManager, std::function<void()> onClick)
{
    _onlineIndicator->SetActive(member.IsOnline);
    // The profile configuration fills the avatar and the name together, from the member's avatar
    // id and name.
    configurationManager.ProfileClientConfiguration().ShowPlayer(member.AvatarId, member.Name, *_avatar, *_name);
    _rank->SetKey(Language::GetAllianceRankKey(member.Rank));
    _trophies->SetNumber(member.Trophies);
    // Replaces the earlier handler. Otherwise a reused row would still open the member it showed
    // before.
    Object().Require<QorButton>().OnClick = std::move(onClick);
}

} // namespace Client
