#pragma once

#include "Core/Screens/Activity.h"
#include "Engine/Core/Event.h"
#include "GameLogic/Alliance/HordeState.h"

namespace GameLogic {

enum class OperationResult;

} // namespace GameLogic

namespace Client {

class AllianceManager;
class GameProgressManager;
class HighlightManager;
class HordeHandler;

/// The horde that the player's alliance fights, and the way into battle against it.
class HordeActivity final : public Activity {
    DESCRIBED_CLASS(HordeActivity, Activity);

public:
    /// Whoever has just fought may go right on.
    void ConfigureActivity(Client::HordeHandler& hordeHandler, bool replayHorde)
    {
        _hordeHandler = &hordeHandler;
        _replayHorde = replayHorde;
    }

    QorCore::PlaylistType PlaylistType() const override { return QorCore::PlaylistType::Menu; }

    Client::HordeHandler& HordeHandler() const { return *_hordeHandler; }
    /// As the last news of the alliance have them.
    Support::List<GameLogic::DamageByPlayerId> KnownAttackers() const;
    /// Also when only the horde has changed.
    Engine::Event<> OnAllianceChange;

    /// Leads to the screen before the battle, or says that the horde is gone.
    void PlayHordeMode();
    /// What that screen does when the player goes into battle.
    GameLogic::OperationResult StartHordeBattle();
    void OnCloseButton() { ResumeParentActivity(); }
    /// Nothing comes here for who was thrown out. What lies above it closes first.
    void CloseWithoutAlliance();

protected:
    void OnBeforeOpen() override { MarkHordeAsSeen(); }
    void EnterActivity() override;

private:
    void MarkHordeAsSeen() const;
    void ShowHordeLevel();

    /// That of the alliance manager, which outlives all screens.
    Client::HordeHandler* _hordeHandler = nullptr;
    bool _replayHorde = false;
    Engine::Handle<AllianceManager> _allianceManager;
    Engine::Handle<GameProgressManager> _gameProgressManager;
    Engine::Handle<HighlightManager> _highlightManager;
};

} // namespace Client
