#pragma once

#include "AllianceManager.h"
#include "CommonUI/Buttons/TabType.h"
#include "Core/Screens/Activity.h"

namespace GameLogic {

class GameProgress;

} // namespace GameLogic

namespace Client {

class OverlayMainMenu;

/// The player's alliance with its chat, its members and its horde. Who has none looks for one or founds it here.
class AllianceActivity final : public Activity {
    DESCRIBED_CLASS(AllianceActivity, Activity);

public:
    using AllianceList = Client::AllianceManager::AllianceList;
    using OtherAlliance = Client::AllianceManager::OtherAlliance;
    using AllianceListCallback = Client::AllianceManager::AllianceListCallback;

    /// None is the one that suits the player.
    void ConfigureActivity(TabType initialTab) { InitialTab = initialTab; }
    TabType InitialTab = TabType::None;

    bool IsRootActivity() const override { return true; }
    Client::OverlayLayoutMode OverlayLayoutMode() const override { return OverlayLayoutMode::MainMenu; }
    QorCore::PlaylistType PlaylistType() const override { return QorCore::PlaylistType::Menu; }

    OverlayMainMenu& MainMenuOverlay() const;
    const GameLogic::GameProgress& Progress() const;
    Client::ConfigurationManager& ConfigurationManager() const { return *_configurationManager; }
    Client::AllianceManager& AllianceManager() const { return *_allianceManager; }
    bool CurrentlyInAlliance() const { return _allianceManager->AllianceJoined(); }
    bool CanEditAlliance() const;
    bool IsOwnPlayerId(const Support::BsonObjectId& player) const { return player == _allianceManager->PlayerId(); }

    // Other alliances: the recommended ones, or those that the player has searched for. Who has banned him is not among
    // them. The last one to ask gets the list, and gets it again after a lost connection.

    /// The last list, if there is one, unless it shall be fresh.
    void GetAllianceList(AllianceListCallback onResult, bool forceRefresh);
    void ForgetAllianceList() { _alliances.Clear(); }
    void SearchAlliances(const std::string& search, AllianceListCallback onResult);
    bool ShowingResultsOfAllianceSearch() const { return !_activeSearchString.empty(); }
    /// Empty for the recommended ones.
    const std::string& ActiveSearchString() const { return _activeSearchString; }

    // What the player does.

    void CreateAlliance(const GameLogic::AllianceDataForOwnAlliance& settings);
    void LeaveAlliance();
    void SendChatMessage(const std::string& message) const;
    void OpenHordeActivity() const;
    void ShowAllianceInfoDialog(const OtherAlliance& alliance, std::function<void(const OtherAlliance&)> onClose) const;
    void ShowAllianceSettingsDialog() const;
    void ShowAllianceSearchDialog();
    void ShowCurrentAllianceMemberDialog(const Support::BsonObjectId& player) const;
    void ShowToast(const QorCore::TextKey& text) const;

protected:
    void PrepareActivity() override;
    void EnterActivity() override;

private:
    /// One list after the other, for nobody can tell whose answer comes.
    void RequestAlliances();
    void AllianceListReceived(const std::string& search, AllianceList alliances);
    void AllianceListRefused(const std::string& search, const std::string& code);
    void LeaveAlliance(int id) const;

    std::string _activeSearchString;
    AllianceList _alliances;
    /// Of whoever waits for a list.
    AllianceListCallback _onAlliances;
    bool _isAnswerDue = false;

    Engine::Handle<GameProgressManager> _gameProgressManager;
    Engine::Handle<Client::ConfigurationManager> _configurationManager;
    Engine::Handle<Client::AllianceManager> _allianceManager;
    Engine::Handle<ServerConnector> _serverConnector;
};

} // namespace Client
