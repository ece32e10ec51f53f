#pragma once

#include "Core/Tutorials/TutorialStepId.h"
#include "Engine/Core/Event.h"
#include "Engine/Core/Handle.h"
#include "GameLogic/Tutorials/TutorialsConfiguration.h"
#include "QorCore/Components/QorBehaviour.h"

namespace Client {

class GameProgressManager;
class ServerConnector;

/// Keeps the current step of the lesson that a screen has started. The rules know only a lesson's checkpoints. The
/// steps of a checkpoint exist only here, so after a restart it begins with the first one.
class TutorialTracker final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(TutorialTracker, QorCore::QorBehaviour);

public:
    using Steps = Support::List<TutorialStepId>;

    void Initialize() override;

    TutorialStepId CurrentTutorialStep = TutorialStepId::None;

    /// Whether a lesson guides the player now. A paused one doesn't.
    bool IsTeaching() const { return CurrentTutorialStep != TutorialStepId::None && !IsAsleep(); }
    /// The lesson about duels pauses while the player lacks the energy for its battle, and then until they are at home.
    bool IsAsleep() const;
    /// Resumes a paused lesson. False when the energy is still missing. Called by the home screen.
    bool TryToWake();

    static const Steps& GetCheckpointSteps(GameLogic::TutorialCheckpointId checkpoint);

    /// False at the last step of a checkpoint. The caller then advances the checkpoint.
    bool TryGoToNextTutorialStep();
    void ResetTutorialStep();

    Engine::Event<> OnTutorialStepReset;
    Engine::Event<> OnTutorialStepAdvanced;

private:
    const Steps& CurrentTutorialCheckpointSteps() const;
    void GoTo(TutorialStepId step);
    void GoToFirstTutorialStep();

    bool _sleepsUntilHome = false;

    Engine::Handle<GameProgressManager> _gameProgressManager;
    Engine::Handle<ServerConnector> _serverConnector;
};

} // namespace Client
