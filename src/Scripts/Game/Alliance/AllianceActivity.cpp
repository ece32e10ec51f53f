/*
 * Carries out what the player does on the alliance screen, mostly by calling the alliance manager
 * or opening dialogs, and caches a list of other alliances. RequestAlliances asks for the active
 * search or for recommendations, and AllianceListReceived filters the answer, stores it and hands
 * it to the last caller. _isWaiting spans the two, so that a request cut off by a lost link is
 * made again on reconnection. PrepareActivity sets up that listener and clears the cache.
 */
#include "AllianceActivity.h"

#include "Configuration/ConfigurationManager.h"
#include "Core/Connection/ServerConnector.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Core/UserSettings.h"
#include "Engine/Data/Describe.h"
#include "Engine/Text/Markup.h"
#include "Game/Common/MainMenu/OverlayMainMenu.h"
#include "Game/Horde/HordeActivity.h"
#include "GameLogic/Alliance/AllianceConfiguration.h"
#include "GameLogic/GameProgress.h"
#include "QorCore/Components/ActionExtension.h"
#include "Support/QorLog.h"

namespace Client {

using namespace GameLogic;
using Engine::PlainText;
using Engine::WhileAlive;
using QorCore::TextKey;

DESCRIBE_CLASS(AllianceActivity)
{
    describe.Inject("gameProgressManager", &AllianceActivity::_gameProgressManager)
        .Inject("configurationManager", &AllianceActivity::_configurationManager)
        .Inject("allianceManager", &AllianceActivity::_allianceManager)
        .Inject("serverConnector", &AllianceActivity::_serverConnector);
}

const GameProgress& AllianceActivity::Progress() const
{
    return _gameProgressManager->CurrentProgress();
}

bool AllianceActivity::CanEditAlliance() const
{
    // CurrentAlliance can be null, so membership is tested before the rank is read.
    return CurrentlyInAlliance() && _allianceManager->CurrentAlliance->Rank == AllianceRank::Leader;
}

// ---- Its life ------------------------------------------------------------------------------------------------------

void AllianceActivity::PrepareActivity()
{
    // With the cache cleared, the first GetAllianceList has to ask the server.
    ForgetAllianceList();
    _isWaiting = false;
    // Only an unanswered request is repeated. Otherwise a reconnection leaves the present list
    // alone.
    Heard.Add(_serverConnector, &ServerConnector::OnMainServiceConnectionChanged, [this](bool isConnected) {
        if (isConnected && _isWaiting)
            RequestAlliances();
    });
}

void AllianceActivity::EnterActivity()
{
    MainMenuOverlay().SetLayout(MainMenuLayout::Alliance);
}

// ---- Other alliances -----------------------------------------------------------------------------------------------

void AllianceActivity::GetAllianceList(AllianceListCallback onResult, bool forceRefresh)
{
    // An empty list counts as not fetched, so after a search without results the server is asked
    // again. A filled cache may hold search results as well as recommendations.
    if (!_alliances.IsEmpty() && !forceRefresh)
        return onResult(_alliances);
    SearchAlliances("", std::move(onResult));
}

void AllianceActivity::SearchAlliances(const std::string& search, AllianceListCallback onResult)
{
    // The text and the callback are stored rather than passed along, so that the repeat after a
    // reconnection can use them again.
    _activeSearchString = search;
    _onAlliances = std::move(onResult);
    RequestAlliances();
}

void AllianceActivity::RequestAlliances()
{
    // Set before the request goes out, since its answer clears it.
    _isWaiting = true;
    const auto onAnswer = WhileAlive(this, [this](const AllianceList& alliances) { AllianceListReceived(alliances); });
    // Returning early for a lost link leaves _isWaiting set, which is what makes the connection
    // listener ask again.
    const auto onFailure = WhileAlive(this, [this](const std::string& code) {
        // The link was lost. The list is requested again when it is back.
        if (code == "offline")
            return;
        // Other failures end the wait with an empty list, so the caller still gets an answer and a
        // reconnection doesn't repeat the request.
        ShowToast(AllianceManager::NoticeOf(code, "common.error_message"));
        AllianceListReceived({});
    });
    if (_activeSearchString.empty())
        _allianceManager->FetchRecommendedAlliances(onAnswer, onFailure);
    else
        _allianceManager->SearchAlliances(_activeSearchString, onAnswer, onFailure);
}

void AllianceActivity::AllianceListReceived(AllianceList alliances)
{
    _isWaiting = false;
    // Expired bans go first, so that an alliance reappears in the list once its ban has run out.
    UserSettings::RemoveExpiredAllianceBans();
    std::erase_if(alliances, [](const OtherAlliance& alliance) {
        const auto& bans = UserSettings::AllianceBans();
        return std::ranges::find(bans, alliance->Id, &AllianceBanData::AllianceId) != bans.end();
    });
    _alliances = std::move(alliances);
    // The cache is filled before the callback runs, so a callback that turns to this activity
    // finds the new list.
    QorCore::Fire(_onAlliances, _alliances);
}

// ---- What the player does ------------------------------------------------------------------------------------------

void AllianceActivity::CreateAlliance(const AllianceDataForOwnAlliance& settings)
{
    if (CurrentlyInAlliance())
        return;
    // Having exactly the cost is enough: at a cost of 100, 99 gems are refused here and 100 go on
    // to the server.
    if (Progress().Gems() < _allianceManager->AllianceConfig().CreateCostGems)
        return ShowToast("error.not_enough_gems");
    // The answer may come after this screen has closed. Input must be unblocked then, too.
    const auto screens = ActivityManager;
    // Both callbacks below have to lift this block, and so must any further way for the request to
    // end.
    screens->ManuallySetUiWaitInputBlocker(true);
    // The name is copied because the settings belong to the caller and may be gone when the answer
    // comes.
    const auto onSuccess = [screens, name = settings.Name](const Support::Ref<AllianceDataForOwnAlliance>&) {
        screens->ManuallySetUiWaitInputBlocker(false);
        screens->ShowSimpleAllianceMessageDialog("AllianceDialogAllianceCreated",
            TextKey::Format("alliance.dialog_alliance_created.message", {PlainText(name)}),
            [screens] { screens->ResumeParentActivity(); });
    };
    const auto onFailure = [screens](const std::string& code) {
        screens->ManuallySetUiWaitInputBlocker(false);
        screens->ShowLightweightNotification(AllianceManager::NoticeOf(code, "error.create_alliance_failed"));
    };
    _allianceManager->CreateAlliance(settings, onSuccess, onFailure);
}

void AllianceActivity::LeaveAlliance()
{
    if (!CurrentlyInAlliance())
        return;
    // Remembers which alliance the dialog is about. If the player has moved from alliance 7 to 9
    // before confirming, the ids differ and no request is sent.
    const int id = _allianceManager->CurrentAlliance->Id;
    const auto close = [screens = ActivityManager] { screens->ResumeParentActivity(); };
    const auto leave = WhileAlive(this, [this, id, close] {
        close();
        LeaveAlliance(id);
    });
    ActivityManager->ShowSimpleAllianceConfirmationDialog(
        "AllianceDialogConfirmLeave", "alliance.confirm_dialog_leave.message", leave, close, "alliance.button.leave");
}

/// Does nothing when the player has left it meanwhile.
void AllianceActivity::LeaveAlliance(int id) const
{
    if (CurrentlyInAlliance() && _allianceManager->CurrentAlliance->Id == id)
        _allianceManager->LeaveAlliance();
}

void AllianceActivity::SendChatMessage(const std::string& message) const
{
    // Only a text without any characters is dropped. One made of spaces is passed on.
    if (!message.empty())
        _allianceManager->SendAllianceChatMessage(message);
}

void AllianceActivity::OpenHordeActivity() const
{
    // Captures the manager instead of this activity, so the setup of the horde screen doesn't
    // depend on this one.
    ActivityManager->StartHordeActivity([alliances = _allianceManager](HordeActivity& horde) {
        horde.ConfigureActivity(alliances->HordeHandler(), false);
    });
}

void AllianceActivity::ShowAllianceInfoDialog(
    const OtherAlliance& alliance, std::function<void(const OtherAlliance&)> onClose) const
{
    ActivityManager->ShowAllianceInfoDialog(alliance, CurrentlyInAlliance(), std::move(onClose));
}

void AllianceActivity::ShowAllianceSettingsDialog() const
{
    // This covers only the opening of the dialog. The manager's UpdateAllianceSettings checks the
    // rank again when the edits are sent.
    if (CanEditAlliance())
        ActivityManager->ShowAllianceSettingsDialog(_allianceManager->CurrentAlliance);
}

void AllianceActivity::ShowAllianceSearchDialog()
{
    ActivityManager->ShowAllianceSearchDialog(*this);
}

void AllianceActivity::ShowCurrentAllianceMemberDialog(const BsonObjectId& player) const
{
    const auto member = _allianceManager->TryGetMemberFromId(player);
    // The lookup gives null both for a null id and for a player who isn't in the loaded list, so
    // both cases end in the warning.
    if (!member || !CurrentlyInAlliance()) {
        return QorLog::Warn("Tried to open an alliance member dialog but the alliance member's id was null or the "
                            "alliance member's id could not be found in the alliance members list");
    }
    ActivityManager->ShowAllianceMemberDialog(
        member, _allianceManager->CurrentAlliance, _configurationManager->AllianceClientConfiguration());
}

void AllianceActivity::ShowToast(const TextKey& text) const
{
    ActivityManager->ShowLightweightNotification(text);
}

} // namespace Client
