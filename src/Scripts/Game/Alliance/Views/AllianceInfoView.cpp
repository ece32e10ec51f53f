/*
 * Fills the view of one alliance: its details, its members sorted by trophies, and the buttons
 * that the view's owner switches on or off. Init runs the whole sequence of data, members, basic
 * details and mode, and the parts can also be called alone. SetData stores the alliance that the
 * click handlers of the members read later. Member rows are created when needed, then reused or
 * deactivated, and not destroyed here.
 */
#include "AllianceInfoView.h"

#include "CommonUI/Texts/Language.h"
#include "Configuration/ConfigurationManager.h"
#include "Configuration/ProfileClientConfiguration.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "Engine/Text/Markup.h"
#include "GameLogic/Alliance/AllianceConfiguration.h"
#include "Support/LanguageHelper.h"
#include "Support/QorLog.h"

#include <algorithm>

namespace Client {

using namespace GameLogic;
using Engine::PlainText;

DESCRIBE_CLASS(AllianceInfoView)
{
    describe.Field("details", &AllianceInfoView::_detailsContainer)
        .Field("list", &AllianceInfoView::_membersScrollView)
        .Field("member", &AllianceInfoView::_memberTemplate)
        .Field("banner", &AllianceInfoView::_banner)
        .Field("leave", &AllianceInfoView::_leaveButton)
        .Field("join", &AllianceInfoView::_joinButton)
        .Field("edit", &AllianceInfoView::_editButton)
        .Field("search", &AllianceInfoView::_searchButton)
        .Field("name", &AllianceInfoView::_name)
        .Field("description", &AllianceInfoView::_description)
        .Field("runsOn", &AllianceInfoView::_runsOn)
        .Field("leader", &AllianceInfoView::_leaderName)
        .Field("members", &AllianceInfoView::_membersCount)
        .Field("score", &AllianceInfoView::_score)
        .Field("trophies", &AllianceInfoView::_trophyRequirement)
        .Field("type", &AllianceInfoView::_type)
        .Field("language", &AllianceInfoView::_language)
        .Field("group", &AllianceInfoView::_canvasGroup)
        .Inject("activityManager", &AllianceInfoView::_activityManager)
        .Inject("configurationManager", &AllianceInfoView::_configurationManager);
}

void AllianceInfoView::Init(const Alliance& alliance, const Members& members, AllianceInfoViewMode mode)
{
    EnsureInjection();
    // The data comes before the members. SetData empties the list when the alliance changes, so in
    // the reverse order it would remove the new rows again.
    SetData(alliance);
    SetMembers(members);
    SetBasicDetails(*alliance, _configurationManager->AllianceClientConfiguration());
    _initialized = true;
    Dirty = false;
    SetMode(mode);
}

void AllianceInfoView::SetBasicDetails(
    const AllianceDataForOtherAlliance& alliance, const AllianceClientConfiguration& configuration)
{
    // Players type the name and the description, so both go through PlainText and are set as
    // literal text.
    _name->SetLiteralText(PlainText(alliance.Name));
    _description->SetLiteralText(
        PlainText(_runsOn ? Support::LanguageHelper::JoinLines(alliance.Description) : alliance.Description));
    _banner->Initialize(configuration, alliance);
}

void AllianceInfoView::SetData(const Alliance& alliance)
{
    // Repeated from Init, because this method is public and may be called without it.
    EnsureInjection();
    // Compares with the previous alliance, so it has to come before the assignment below. New data
    // for the same id keeps the rows, and the first call has nothing to compare with.
    if (_alliance && _alliance->Id != alliance->Id)
        SetMembers({});
    _alliance = alliance;
    // A long name is cut here. The list of members has room for all of it.
    _leaderName->SetSeenPart(Engine::CanvasText::Part::Beginning);
    _leaderName->SetKey(ProfileClientConfiguration::GetShownName(alliance->LeaderName));
    _membersCount->SetFormattedKey("common.value_and_max",
        {alliance->MembersCount, _configurationManager->LogicConfiguration()->Alliances->MaxMemberCount});
    _score->SetNumber(alliance->Score);
    _trophyRequirement->SetNumber(alliance->TrophyRequirement);
    _language->SetLiteralText(Language::GetAllianceLanguageName(alliance->Language));
    _type->SetKey(Language::GetAllianceTypeKey(alliance->Type));
}

void AllianceInfoView::SetMembers(Members members)
{
    EnsureInjection();
    // Stable, so members with equal trophies keep their given order: 300, 500, 300 becomes 500,
    // then the first 300, then the second.
    std::stable_sort(
        members.begin(), members.end(), [](const auto& a, const auto& b) { return a->Trophies > b->Trophies; });
    // Rows are added only up to the largest number needed so far. After 30 members and then 20, no
    // row is created; rows 0 to 19 are filled again and 20 to 29 become inactive.
    while (_memberEntries.Count() < members.Count())
        _memberEntries.Add(Engine::Copy(*_memberTemplate, &_membersScrollView->Content()->Object()));
    for (int i = 0; i < _memberEntries.Count(); ++i) {
        AllianceMemberListEntry& entry = *_memberEntries[i];
        entry.Object().SetActive(i < members.Count());
        // The loop runs over the rows, which can outnumber the members, so members[i] must not be
        // read beyond this point.
        if (i >= members.Count())
            continue;
        // The member is captured now, but _alliance is read at the click. The two match because
        // SetData empties the list when another alliance arrives.
        entry.Init(*members[i], *_configurationManager, [this, member = members[i]] {
            _activityManager->ShowAllianceMemberDialog(
                member, _alliance, _configurationManager->AllianceClientConfiguration());
        });
    }
}

void AllianceInfoView::SetMode(AllianceInfoViewMode mode)
{
    // The list and the details are switched together, so both are hidden in Chat mode.
    const bool showsMembers = mode == AllianceInfoViewMode::Members;
    _membersScrollView->Object().SetActive(showsMembers);
    _detailsContainer->SetActive(showsMembers);
}

// ---- Buttons -------------------------------------------------------------------------------------------------------

GenericButton* AllianceInfoView::TryGetButton(ButtonType type) const
{
    // Indexed by the value of ButtonType. The values start at 1, so slot 0 is only a filler, and
    // the order must follow the enum: Edit is 3 and finds _editButton. A new type needs an entry
    // here.
    const Engine::Handle<GenericButton>* const buttons[]
        = {nullptr, &_joinButton, &_leaveButton, &_editButton, &_searchButton};
    GenericButton* const button = buttons[int(type)]->Get();
    if (!button)
        Support::QorLog::Warn("AllianceInfoView got a NULL button " + Support::ToText(type));
    return button;
}

void AllianceInfoView::EnableButton(ButtonType type, std::function<void()> onClick)
{
    // When the view lacks the button, nothing is changed and onClick is dropped.
    if (GenericButton* const button = TryGetButton(type)) {
        button->Object().SetActive(true);
        button->SetOnClick(std::move(onClick));
    }
}

void AllianceInfoView::DisableButton(ButtonType type)
{
    // Hides the button but leaves its click handler in place until the next EnableButton replaces
    // it.
    if (GenericButton* const button = TryGetButton(type))
        button->Object().SetActive(false);
}

void AllianceInfoView::SetButtonInteractable(ButtonType type, bool isInteractable)
{
    // Leaves the visibility as EnableButton or DisableButton set it.
    if (GenericButton* const button = TryGetButton(type))
        button->SetIsInteractable(isInteractable);
}

} // namespace Client
