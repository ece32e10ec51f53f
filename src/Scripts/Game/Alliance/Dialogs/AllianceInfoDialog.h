#pragma once

#include "Core/Dialogs/AbstractDialog.h"
#include "Game/Alliance/Views/AllianceInfoView.h"

namespace Client {

class AllianceManager;

/// Another alliance, which the player may join.
class AllianceInfoDialog final : public AbstractDialog {
    DESCRIBED_CLASS(AllianceInfoDialog, AbstractDialog);

public:
    using Alliance = AllianceInfoView::Alliance;

    /// The callback gets the data that was shown last.
    void ConfigureDialog(
        const Alliance& alliance, bool playerIsAlreadyInAnAlliance, std::function<void(const Alliance&)> onClose);

    std::string TrackingId() const override { return "AllianceInfoDialog"; }
    void EnterDialog() override;
    void LeaveDialog() override;

private:
    /// Calls back also when the dialog has closed meanwhile.
    void FetchAlliance(std::function<void(const Alliance&)> onFetched);
    void InitializeAllianceView(const AllianceInfoView::Members& members);
    void JoinAlliance();
    void HandleJoinAllianceError();
    int MaxMembers() const;
    /// Does nothing while something else lies above it.
    void Close();

    Engine::Handle<AllianceInfoView> _allianceInfoView;
    Engine::Handle<Engine::SceneObject> _loadingIcon;
    Engine::Handle<ActivityManager> _activityManager;
    Engine::Handle<AllianceManager> _allianceManager;
    Engine::Handle<ConfigurationManager> _configurationManager;

    Alliance _alliance;
    bool _playerIsAlreadyInAnAlliance = false;
    std::function<void(const Alliance&)> _onClose;
};

} // namespace Client
