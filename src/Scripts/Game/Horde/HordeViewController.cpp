/*
 * Shows the horde screen and keeps it in step with the activity's HordeHandler. PrepareView wires
 * the buttons, sets up both status views and subscribes to alliance changes, so it has to run
 * before a change can trigger RefreshView. RefreshView switches the containers by the handler's
 * current state and, if a horde exists, asks for its top attackers. The answer arrives through a
 * callback and goes straight to the attackers' view.
 */
#include "CommonUI/Buttons/GenericButton.h"
#include "Core/Screens/ActivityView.h"
#include "Engine/Data/Describe.h"
#include "Game/Alliance/HordeHandler.h"
#include "HordeActivity.h"
#include "HordeStatusView.h"
#include "HordeTopPlayers.h"
#include "Support/QorLog.h"

namespace Client {

/// The current horde with its top attackers, or the time until the next one.
class HordeViewController final : public ActivityView<HordeActivity> {
    DESCRIBED_CLASS(HordeViewController, ActivityView<HordeActivity>);

public:
    void PrepareView() override;
    void RefreshView() override;

private:
    HordeHandler& Horde() const { return Activity().HordeHandler(); }
    void FetchTopPlayers();

    Engine::Handle<QorButton> _playButton;
    Engine::Handle<Engine::SceneObject> _currentHordeContainer;
    Engine::Handle<HordeStatusView> _currentHordeStatusView;
    Engine::Handle<Engine::SceneObject> _nextHordeStatusContainer;
    Engine::Handle<HordeStatusView> _nextHordeStatusView;
    Engine::Handle<HordeTopPlayers> _topAttackersView;
    Engine::Handle<Engine::SceneObject> _loadingIcon;
};

DESCRIBE_CLASS(HordeViewController)
{
    describe.Field("play", &HordeViewController::_playButton)
        .Field("current", &HordeViewController::_currentHordeContainer)
        .Field("currentStatus", &HordeViewController::_currentHordeStatusView)
        .Field("next", &HordeViewController::_nextHordeStatusContainer)
        .Field("nextStatus", &HordeViewController::_nextHordeStatusView)
        .Field("attackers", &HordeViewController::_topAttackersView)
        .Field("spinner", &HordeViewController::_loadingIcon);
}

void HordeViewController::PrepareView()
{
    constexpr Engine::Color Green {0.6f, 0.83f, 0.43f};
    HordeActivity& activity = Activity();
    _loadingIcon->SetActive(true);
    SetOnCloseButtonClick([&activity] { activity.OnCloseButton(); });
    OverrideBannerColor(Green);
    // The button's handler captures the activity, not the view, as the activity starts the mode.
    _playButton->OnClick = [&activity] { activity.PlayHordeMode(); };
    // The callback rechecks the play button alone, so its state can change without a full refresh
    // and without another request for the attackers.
    _currentHordeStatusView->Initialize(
        Horde(), true, [this] { _playButton->SetInteractable(Horde().HordeAvailable()); });
    _nextHordeStatusView->Initialize(Horde(), false);
    // An empty list hides all rows until FetchTopPlayers delivers real attackers.
    _topAttackersView->Show(HordeHandler::TopPlayers());
    activity.Heard.Add(Engine::Handle(activity), &HordeActivity::OnAllianceChange, [this] { RefreshView(); });
}

void HordeViewController::RefreshView()
{
    const bool hordeExists = Horde().HordeExists();
    _currentHordeContainer->SetActive(hordeExists);
    _topAttackersView->Object().SetActive(hordeExists);
    _playButton->SetInteractable(Horde().HordeAvailable());
    _loadingIcon->SetActive(!hordeExists);
    _nextHordeStatusContainer->SetActive(Horde().WaitingForNextHorde());
    // Without a horde there is no instance whose attackers could be requested.
    if (!hordeExists)
        return;
    _currentHordeStatusView->Refresh();
    _nextHordeStatusView->Refresh();
    FetchTopPlayers();
}

// Requests the attackers of the horde that is current now. Since RefreshView calls this, an
// alliance change during a horde sends a new request.
void HordeViewController::FetchTopPlayers()
{
    const auto show = [this](const HordeHandler::TopPlayers& players) { _topAttackersView->Show(players); };
    const auto warn
        = [](const std::string& code) { Support::QorLog::Warn("Error getting top Horde players: " + code); };
    // The answer may come after the screen is gone. WhileAlive guards the callback that uses this
    // view, while the warning captures nothing and needs no guard.
    Horde().GetTopPlayersForHorde(Horde().HordeInstanceId(), Engine::WhileAlive(this, show), warn);
}

} // namespace Client
