/*
 * Names the server connector for injection and lets the synchronizer enter its confused state.
 */
#include "ProgressSynchronizer.h"

#include "Engine/Data/Describe.h"
#include "ServerConnector.h"

namespace Client {

DESCRIBE_CLASS(ProgressSynchronizer)
{
    describe.Inject("serverConnector", &ProgressSynchronizer::ServerConnector);
}

bool ProgressSynchronizer::PlayerActivelyPlaying() const
{
    return false;
}

int ProgressSynchronizer::ProgressVersion() const
{
    return 0;
}

void ProgressSynchronizer::TriggerFullRefresh() { }

void ProgressSynchronizer::TriggerProgressRefresh() { }

void ProgressSynchronizer::Confuse()
{
    // HasValidGameProgress accepts only Idle and Syncing, so it gives false in this state.
    _state = State::Confused;
}

void ProgressSynchronizer::RollbackIfRequired() { }

void ProgressSynchronizer::PersistState() { }

} // namespace Client
