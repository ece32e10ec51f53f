#pragma once

#include "AllianceManager.h"
#include "CommonUI/Buttons/TabType.h"
#include "Core/Screens/Activity.h"

namespace GameLogic {

class GameProgress;

} // namespace GameLogic

namespace Client {

/// The player's alliance with its chat, members and horde, or the ways to join or found one.
class AllianceActivity final : public Activity {
    DESCRIBED_CLASS(AllianceActivity, Activity);

public:
    using AllianceList = Client::AllianceManager::AllianceList;
    using OtherAlliance = Client::AllianceManager::OtherAlliance;
    using AllianceListCallback = Client::AllianceManager::AllianceListCallback;

    /// None chooses by whether the player is in an alliance.
    void ConfigureActivity(TabType initialTab) { InitialTab = initialTab; }
    TabType InitialTab = TabType::None;

    bool IsRootActivity() const override { return true; }
    Client::OverlayLayoutMode OverlayLayoutMode() const override { return OverlayLayoutMode::MainMenu; }
    QorCore::PlaylistType PlaylistType() const override { return QorCore::PlaylistType::Menu; }

    const GameLogic::GameProgress& Progress() const;
    Client::ConfigurationManager& ConfigurationManager() const { return *_configurationManager; }
    Client::AllianceManager& AllianceManager() const { return *_allianceManager; }
    bool CurrentlyInAlliance() const { return _allianceManager->AllianceJoined(); }
    bool CanEditAlliance() const;
    bool IsOwnPlayerId(const Support::BsonObjectId& player) const { return player == _allianceManager->PlayerId(); }

    // Other alliances: recommended ones, or the results of a search, without those that have banned the player. Only
    // the latest caller gets the list.

    /// From the cache if possible, unless forced.
    void GetAllianceList(AllianceListCallback onResult, bool forceRefresh);
    void ForgetAllianceList() { _alliances.Clear(); }
    void SearchAlliances(const std::string& search, AllianceListCallback onResult);
    bool ShowingResultsOfAllianceSearch() const { return !_activeSearchString.empty(); }
    /// Empty while the recommended ones are shown.
    const std::string& ActiveSearchString() const { return _activeSearchString; }

    // Actions.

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
    void RequestAlliances();
    void AllianceListReceived(AllianceList alliances);
    void LeaveAlliance(int id) const;

    std::string _activeSearchString;
    AllianceList _alliances;
    AllianceListCallback _onAlliances;
    /// For the next list.
    bool _isWaiting = false;

    Engine::Handle<GameProgressManager> _gameProgressManager;
    Engine::Handle<Client::ConfigurationManager> _configurationManager;
    Engine::Handle<Client::AllianceManager> _allianceManager;
    Engine::Handle<ServerConnector> _serverConnector;
};

} // namespace Client
