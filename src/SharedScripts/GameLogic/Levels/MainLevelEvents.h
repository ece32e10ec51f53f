/*
 * Events for progress in the main levels: one carries the completed level's position, the other
 * signals that the milestone rewards should be looked at again.
 */
#pragma once

#include "GameLogic/GameProgressEvent.h"

namespace GameLogic {

class MainLevelCompletedEvent final : public GameProgressEvent {
public:
    explicit MainLevelCompletedEvent(int completedLevelIndex) : CompletedLevelIndex(completedLevelIndex) { }

    // Counted from 0.
    int CompletedLevelIndex;

    GameProgressEventType Type() const override { return GameProgressEventType::MainLevelCompleted; }
};

using MilestoneRewardUpdatedEvent
    = GameProgressEventOf<GameProgressEvent, GameProgressEventType::MilestoneRewardUpdated>;

} // namespace GameLogic
