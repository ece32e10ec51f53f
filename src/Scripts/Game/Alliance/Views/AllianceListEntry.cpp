/*
 * Fills one row of an alliance list. Init sets the id, the texts, the banner and the click handler
 * anew, so calling it again lets the row show another alliance.
 */
#include "AllianceListEntry.h"

#include "CommonUI/Texts/Language.h"
#include "Configuration/ProfileClientConfiguration.h"
#include "Engine/Data/Describe.h"
#include "Engine/Text/Markup.h"
#include "GameLogic/Alliance/AllianceData.h"
#include "Support/LanguageHelper.h"

namespace Client {

using Engine::PlainText;

DESCRIBE_CLASS(AllianceListEntry)
{
    describe.Field("name", &AllianceListEntry::_name)
        .Field("leader", &AllianceListEntry::_leaderName)
        .Field("members", &AllianceListEntry::_membersCount)
        .Field("language", &AllianceListEntry::_language)
        .Field("description", &AllianceListEntry::_description)
        .Field("score", &AllianceListEntry::_score)
        .Field("banner", &AllianceListEntry::_banner)
        .Requires<QorButton>();
}

void AllianceListEntry::Init(const AllianceClientConfiguration& configuration,
    const GameLogic::AllianceDataForOtherAlliance& alliance, int maxMembers, std::function<void()> onClick)
{
    // Copied because the row does not keep the alliance itself; AllianceId tells the list's owner
    // which one is shown.
    _allianceId = alliance.Id;
    _name->SetLiteralText(PlainText(alliance.Name));
    _leaderName->SetKey(ProfileClientConfiguration::GetShownName(alliance.LeaderName));
    _membersCount->SetFormattedKey("common.value_and_max", {alliance.MembersCount, maxMembers});
    // The lines are joined so that the description runs on as one paragraph in the row.
    _description->SetLiteralText(PlainText(Support::LanguageHelper::JoinLines(alliance.Description)));
    _language->SetLiteralText(Language::GetAllianceLanguageName(alliance.Language));
    _banner->Initialize(configuration, alliance);
    _score->SetNumber(alliance.Score);
    // The class description requires a QorButton on this object, so the lookup can rely on one.
    // The assignment replaces the handler of an earlier Init.
    Object().Require<QorButton>().OnClick = std::move(onClick);
}

} // namespace Client
