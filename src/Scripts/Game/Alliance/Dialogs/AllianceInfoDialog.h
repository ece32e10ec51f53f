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

    /// Told when it closes is what it showed last.
    void ConfigureDialog(
        const Alliance& alliance, bool playerIsAlreadyInAnAlliance, std::function<void(const Alliance&)> onClose);

    std::string TrackingId() const override { return "AllianceInfoDialog"; }
    void EnterDialog() override;
    void LeaveDialog() override;

private:
    /// What comes is told even if the player has closed the dialog by then.
    void FetchAlliance(std::function<void(const Alliance&)> onFetched);
    void InitializeAllianceView(const AllianceInfoView::Members& members);
    void JoinAlliance();
    void HandleJoinAllianceError();
    int MaxMembers() const;
    /// Unless something else lies above it by now.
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
