/*
 * Describes what happened to a tutorial, for the game progress to record. TutorialsState creates
 * the events: one at the start, one for each checkpoint passed before the last, and a reset event
 * at the end. Finishing the last checkpoint therefore shows up only as a reset event that is not
 * aborted.
 */
#pragma once

#include "GameLogic/GameProgressEvent.h"
#include "GameLogic/Tutorials/TutorialsConfiguration.h"

namespace GameLogic {

class TutorialEvent : public GameProgressEvent {
public:
    TutorialEvent(TutorialId id, int64_t playTime) : Id(id), PlayTime(playTime) { }

    TutorialId Id;
    /// Seconds since the progress began.
    int64_t PlayTime;
};

using TutorialStartedEvent = GameProgressEventOf<TutorialEvent, GameProgressEventType::TutorialStarted>;

class TutorialAdvancedEvent final : public TutorialEvent {
public:
    TutorialAdvancedEvent(TutorialId id, int64_t playTime, TutorialCheckpointId checkpointId)
        : TutorialEvent(id, playTime), CheckpointId(checkpointId)
    {
    }

    /// The checkpoint that was completed.
    TutorialCheckpointId CheckpointId;

    GameProgressEventType Type() const override { return GameProgressEventType::TutorialAdvanced; }
};

/// A tutorial ended.
class TutorialResetEvent final : public TutorialEvent {
public:
    TutorialResetEvent(TutorialId id, int64_t playTime, TutorialCheckpointId checkpointId, bool aborted)
        : TutorialEvent(id, playTime), CheckpointId(checkpointId), Aborted(aborted)
    {
    }

    // The checkpoint at which the tutorial stood when it ended; for a completed tutorial, its last
    // one.
    TutorialCheckpointId CheckpointId;
    /// False when it was completed.
    bool Aborted;

    GameProgressEventType Type() const override { return GameProgressEventType::TutorialReset; }
};

} // namespace GameLogic
