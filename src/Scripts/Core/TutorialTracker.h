#pragma once

#include "Engine/Core/Handle.h"
#include "QorCore/Components/QorBehaviour.h"
#include "TutorialStepId.h"

namespace Client {

class GameProgressManager;
class ServerConnector;

/// Walks through the steps of the lesson that the player is in.
class TutorialTracker final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(TutorialTracker, QorCore::QorBehaviour);

public:
    TutorialStepId CurrentTutorialStep = TutorialStepId::None;

    /// False at the last step of a checkpoint, which the rules then lead on.
    bool TryGoToNextTutorialStep();
    void ResetTutorialStep();

    Support::Event<> OnTutorialStepReset;
    Support::Event<> OnTutorialStepAdvanced;

private:
    Engine::Handle<GameProgressManager> _gameProgressManager;
    Engine::Handle<ServerConnector> _serverConnector;
};

} // namespace Client
