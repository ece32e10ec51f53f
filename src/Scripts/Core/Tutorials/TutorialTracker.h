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

    Engine::Handle<GameProgressManager> _gameProgressManager;
    Engine::Handle<ServerConnector> _serverConnector;
};

} // namespace Client
