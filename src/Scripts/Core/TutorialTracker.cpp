/*
 * Holds the current tutorial step. A reset puts it back to None before it fires its event, while a
 * request to go on answers false and changes nothing.
 */
#include "TutorialTracker.h"

#include "Engine/Data/Describe.h"
#include "GameProgressManager.h"
#include "ServerConnector.h"

namespace Client {

DESCRIBE_CLASS(TutorialTracker)
{
    describe.Inject("gameProgressManager", &TutorialTracker::_gameProgressManager)
        .Inject("serverConnector", &TutorialTracker::_serverConnector);
}

bool TutorialTracker::TryGoToNextTutorialStep()
{
    return false;
}

void TutorialTracker::ResetTutorialStep()
{
    CurrentTutorialStep = TutorialStepId::None;
    OnTutorialStepReset.Fire();
}

} // namespace Client
