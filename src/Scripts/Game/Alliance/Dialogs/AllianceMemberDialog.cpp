/*
 * Shows one member of an alliance and offers the actions that the player may take on them.
 * ConfigureDialog stores the member and alliance and fills in the fixed details; PrepareButtons,
 * which also serves as the refresh, reads the current rank and block state and decides which
 * buttons appear. Changes of rank go through ChangeRank, which asks first, blocks input during the
 * request and closes the dialog when the answer comes. Blocking also asks first, while unblocking
 * acts at once or explains how long the player must wait.
 */
#include "AllianceMemberDialog.h"

#include "CommonUI/Texts/Language.h"
#include "Configuration/ConfigurationManager.h"
#include "Configuration/ProfileClientConfiguration.h"
#include "Core/Dialogs/SimpleDialog.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "Engine/Text/Markup.h"
#include "Game/Alliance/AllianceManager.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Profile/ProfileConfiguration.h"
#include "GameLogic/Profile/ProfileState.h"

#include <algorithm>

namespace Client {

using namespace GameLogic;
using Engine::Handle;
using Engine::PlainText;

DESCRIBE_CLASS(AllianceMemberDialog)
{
    describe.Field("avatar", &AllianceMemberDialog::_avatar)
        .Field("name", &AllianceMemberDialog::_playerName)
        .Field("alliance", &AllianceMemberDialog::_allianceName)
        .Field("rank", &AllianceMemberDialog::_allianceRank)
        .Field("banner", &AllianceMemberDialog::_banner)
        .Field("promote", &AllianceMemberDialog::_promoteButton)
        .Field("demote", &AllianceMemberDialog::_demoteButton)
        .Field("kick", &AllianceMemberDialog::_kickButton)
        .Field("block", &AllianceMemberDialog::_blockButton)
        .Field("unblock", &AllianceMemberDialog::_unblockButton)
        .Field("rows", &AllianceMemberDialog::_buttonRows)
        .Field("divider", &AllianceMemberDialog::_divider)
        .Inject("activityManager", &AllianceMemberDialog::_activityManager)
        .Inject("allianceManager", &AllianceMemberDialog::_allianceManager)
        .Inject("configurationManager", &AllianceMemberDialog::_configurationManager)
        .Inject("gameProgressManager", &AllianceMemberDialog::_gameProgressManager);
}

void AllianceMemberDialog::ConfigureDialog(
    const Member& member, const Alliance& alliance, const AllianceClientConfiguration& configuration)
{
    // The configuration manager used below is injected, so this comes first.
    EnsureInjection();
    _member = member;
    _alliance = alliance;
    _configurationManager->ProfileClientConfiguration().ShowPlayer(
        member->AvatarId, member->Name, *_avatar, *_playerName);
    _allianceName->SetLiteralText(PlainText(alliance->Name));
    _banner->Initialize(configuration, *alliance);
}

bool AllianceMemberDialog::SameAlliance() const
{
    // The joined check comes first, so that the current alliance is read only when there is one.
    // The result is worked out anew on each call: if the player leaves the alliance while the
    // dialog is open, the next refresh hides all the action buttons.
    return _allianceManager->AllianceJoined() && _allianceManager->CurrentAlliance->Id == _alliance->Id;
}

// ---- Buttons -------------------------------------------------------------------------------------------------------

static void Show(const Handle<GenericButton>& button, bool isShown, std::function<void()> onClick)
{
    // The handler is replaced even for a hidden button, so repeated refreshes don't pile up
    // handlers.
    button->Object().SetActive(isShown);
    button->SetOnClick(std::move(onClick));
}

void AllianceMemberDialog::PrepareButtons()
{
    // The order matters: the rank has to be current before the management buttons are chosen, and
    // UpdateSheet comes last because it looks at which buttons ended up active.
    UpdateMember();
    // Players can't block themselves. At most one of the two buttons below is shown, depending on
    // whether the member is blocked already.
    const bool canBlock = SameAlliance() && _member->Id != _allianceManager->PlayerId();
    const bool isBlocked = _gameProgressManager->CurrentProgress().ProfileState->IsPlayerBlocked(_member->Id);
    Show(_blockButton, canBlock && !isBlocked, [this] { Block(); });
    Show(_unblockButton, canBlock && isBlocked, [this] { Unblock(); });
    UpdateMemberManagementView();
    UpdateSheet();
}

/// The member's rank may have changed since the dialog opened.
void AllianceMemberDialog::UpdateMember()
{
    // Null outside the player's own alliance or when the member isn't found in it. The data given
    // to ConfigureDialog, or found by an earlier refresh, is then kept.
    const Member current = SameAlliance() ? _allianceManager->TryGetMemberFromId(_member->Id) : nullptr;
    if (current)
        _member = current;
    _allianceRank->SetKey(Language::GetAllianceRankKey(_member->Rank));
}

void AllianceMemberDialog::UpdateMemberManagementView()
{
    // Demoting and kicking share one permission, and the rank picks the button: a plain member has
    // no lower rank to fall to and can only be kicked, while anyone above is demoted. So the two
    // never appear together.
    const bool isMereMember = _member->Rank == AllianceRank::Member;
    const bool canDemote = SameAlliance() && _allianceManager->CanDemote(*_member);
    Show(_promoteButton, SameAlliance() && _allianceManager->CanPromote(*_member), [this] { Promote(); });
    Show(_demoteButton, canDemote && !isMereMember, [this] { Demote(false); });
    Show(_kickButton, canDemote && isMereMember, [this] { Demote(true); });
}

/// Hides rows without buttons.
void AllianceMemberDialog::UpdateSheet()
{
    const auto hasButton = [](const Handle<Engine::SceneObject>& row) {
        for (int i = 0; i < row->ChildCount(); ++i) {
            // Asks for the child's own state, not whether it is visible in the scene. A button in
            // a row that an earlier refresh has hidden still counts, so the row can come back.
            if (row->Child(i).IsActiveSelf())
                return true;
        }
        return false;
    };
    for (const Handle<Engine::SceneObject>& row : _buttonRows)
        row->SetActive(hasButton(row));
    // The line goes when no row has a button, as for a member of another alliance.
    _divider->SetActive(std::any_of(_buttonRows.begin(), _buttonRows.end(), hasButton));
}

// ---- Ranks ---------------------------------------------------------------------------------------------------------

static TextKey RankName(AllianceRank rank)
{
    return Language::GetAllianceRankKey(rank);
}

void AllianceMemberDialog::Promote()
{
    // The new rank is needed just for the question; the request itself carries only the member.
    // The question about a new leader also names Coleader, the rank that the player steps down to.
    const AllianceRank newRank = AllianceRankHelper::Promote(_member->Rank);
    const TextKey name = ProfileClientConfiguration::GetShownName(_member->Name);
    // An alliance has one leader, so promoting another one means stepping down.
    const TextKey question = newRank == AllianceRank::Leader
        ? TextKey::Format("alliance.confirm_dialog_promote.message_self_demote",
            {name, RankName(_member->Rank), RankName(newRank), RankName(AllianceRank::Coleader)})
        : TextKey::Format(
            "alliance.confirm_dialog_promote.message", {name, RankName(_member->Rank), RankName(newRank)});
    ChangeRank("AllianceDialogConfirmPromote", question, "error.promotion_failed", true);
}

void AllianceMemberDialog::Demote(bool kick)
{
    const TextKey name = ProfileClientConfiguration::GetShownName(_member->Name);
    // Kicking is a demotion of a plain member and takes the same path as one. It differs in the
    // question, which names no ranks, and in the notice on failure.
    const TextKey question = kick
        ? TextKey::Format("alliance.confirm_dialog_kick.message", {name})
        : TextKey::Format("alliance.confirm_dialog_demote.message",
            {name, RankName(_member->Rank), RankName(AllianceRankHelper::Demote(_member->Rank))});
    ChangeRank("AllianceDialogConfirmDemote", question, kick ? "error.kicking_failed" : "error.demotion_failed", false);
}

void AllianceMemberDialog::ChangeRank(
    const std::string& trackingId, const TextKey& question, const std::string& failureNotice, bool isPromotion)
{
    // The answer may come after this dialog has closed. Input must be unblocked then, too.
    const Handle<ActivityManager> screens = _activityManager;
    // Runs after success and failure alike. The check keeps it from closing some other screen if
    // this dialog is no longer the active one.
    const auto finish = [screens] {
        screens->ManuallySetUiWaitInputBlocker(false);
        if (screens->IsDialogActive<AllianceMemberDialog>())
            screens->ResumeParentActivity();
    };
    // Ends through finish, so that a refused request unblocks input as well.
    const auto refuse = [screens, finish, failureNotice](const std::string& code) {
        screens->ShowLightweightNotification(AllianceManager::NoticeOf(code, failureNotice));
        finish();
    };
    // Holds copies of the member and the managers and no pointer to the dialog, which may be gone
    // when the answer comes.
    const auto confirm = [screens, finish, refuse, isPromotion, alliances = _allianceManager, member = _member] {
        // Input is blocked before the request is sent. If an answer came at once and the block
        // were set afterwards, nothing would lift it again.
        screens->ManuallySetUiWaitInputBlocker(true);
        // Leaves the question. The dialog beneath it stays until finish closes it.
        screens->ResumeParentActivity();
        if (isPromotion)
            alliances->PromoteMember(member, finish, refuse);
        else
            alliances->DemoteMember(member, finish, refuse);
    };
    screens->ShowSimpleAllianceConfirmationDialog(
        trackingId, question, confirm, [screens] { screens->ResumeParentActivity(); }, "common.confirm");
}

// ---- Peace and quiet -----------------------------------------------------------------------------------------------

void AllianceMemberDialog::Block()
{
    // Shown in the question, so that players know before they confirm how long they can't undo the
    // block.
    const int64_t cooldown = _configurationManager->LogicConfiguration()->Profile->UnblockPlayerCooldown;
    const Handle<ActivityManager> screens = _activityManager;
    // Takes the member's id by value, so the action doesn't depend on this dialog. Confirming
    // blocks the player and then leaves the question, and cancelling only leaves it.
    const auto block = [screens, progress = _gameProgressManager, player = _member->Id] {
        progress->BlockPlayer(player);
        screens->ResumeParentActivity();
    };
    screens->ShowSimpleDialog({"AllianceDialogConfirmBlock", "alliance.confirm_dialog_block.title",
        TextKey::Format("alliance.confirm_dialog_block.message",
            {ProfileClientConfiguration::GetShownName(_member->Name), Language::GetFriendlyTime(cooldown, 1)}),
        {{"alliance.button.block", block, GenericButtonStyle::Red},
            {"common.cancel", [screens] { screens->ResumeParentActivity(); }, GenericButtonStyle::Blue}},
        DialogType::Normal, SimpleDialog::MediumPriority});
}

void AllianceMemberDialog::Unblock()
{
    const int secondsLeft
        = _gameProgressManager->CurrentProgress().ProfileState->GetPlayerUnblockCooldownTimeLeft(_member->Id);
    // With 90 seconds left, a box at the button tells the remaining time, and both the block and
    // the dialog stay. At 0 the player is unblocked and the dialog closes.
    if (secondsLeft > 0) {
        return _activityManager->ShowInformationBox("alliance.unblock_unavailable_dialog.title",
            TextKey::Format("alliance.unblock_unavailable_dialog.message", {Language::GetFriendlyTime(secondsLeft, 2)}),
            _unblockButton->Rectangle());
    }
    _gameProgressManager->UnblockPlayer(_member->Id);
    ResumeParentActivity();
}

} // namespace Client
