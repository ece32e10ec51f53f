#pragma once

#include "Core/Screens/Activity.h"
#include "Engine/Core/Event.h"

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
    /// A replay goes straight on to the screen before the battle.
    void ConfigureActivity(Client::HordeHandler& hordeHandler, bool replayHorde)
    {
        _hordeHandler = &hordeHandler;
        _replayHorde = replayHorde;
    }

    QorCore::PlaylistType PlaylistType() const override { return QorCore::PlaylistType::Menu; }

    Client::HordeHandler& HordeHandler() const { return *_hordeHandler; }
    /// Something of the alliance or of its horde has changed.
    Engine::Event<> OnAllianceChange;

    /// Opens the screen before the battle, or tells that the horde is gone.
    void PlayHordeMode();
    /// The play button of that screen.
    GameLogic::OperationResult StartHordeBattle();
    void OnCloseButton() { ResumeParentActivity(); }

protected:
    void EnterActivity() override;

private:
    void ShowHordeLevel();

    /// Belongs to the alliance manager, which outlives all screens.
    Client::HordeHandler* _hordeHandler = nullptr;
    bool _replayHorde = false;
    Engine::Handle<AllianceManager> _allianceManager;
    Engine::Handle<GameProgressManager> _gameProgressManager;
    Engine::Handle<HighlightManager> _highlightManager;
};

} // namespace Client
