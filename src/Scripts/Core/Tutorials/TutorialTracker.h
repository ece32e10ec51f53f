#pragma once

#include "Core/Tutorials/TutorialStepId.h"
#include "Engine/Core/Event.h"
#include "Engine/Core/Handle.h"
#include "GameLogic/Tutorials/TutorialsConfiguration.h"
#include "QorCore/Components/QorBehaviour.h"

namespace Client {

class GameProgressManager;
class ServerConnector;

/// Walks through the steps of the lesson that the player is in. The rules only know its checkpoints; after a restart a
/// checkpoint begins with its first step.
class TutorialTracker final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(TutorialTracker, QorCore::QorBehaviour);

public:
    using Steps = Support::List<TutorialStepId>;

    void Initialize() override;

    TutorialStepId CurrentTutorialStep = TutorialStepId::None;

    /// Whether a lesson leads the player now. One that sleeps does not: he goes on as if there were none.
    bool IsTeaching() const { return CurrentTutorialStep != TutorialStepId::None && !IsAsleep(); }
    /// The lesson about duels sleeps while the player lacks the energy for its battle, and then until home wakes it.
    bool IsAsleep() const;
    /// For home. False when it has to sleep on.
    bool TryToWake();

    /// In their order.
    static const Steps& GetCheckpointSteps(GameLogic::TutorialCheckpointId checkpoint);

    /// False at the last step of a checkpoint, which the rules then lead on.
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
