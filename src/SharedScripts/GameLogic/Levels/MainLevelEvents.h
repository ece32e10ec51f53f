#pragma once

#include "GameLogic/GameProgressEvent.h"

namespace GameLogic {

class MainLevelCompletedEvent final : public GameProgressEvent {
public:
    explicit MainLevelCompletedEvent(int completedLevelIndex) : CompletedLevelIndex(completedLevelIndex) { }

    int CompletedLevelIndex;

    GameProgressEventType Type() const override { return GameProgressEventType::MainLevelCompleted; }
};

class MilestoneRewardUpdatedEvent final : public GameProgressEvent {
public:
    GameProgressEventType Type() const override { return GameProgressEventType::MilestoneRewardUpdated; }
};

} // namespace GameLogic
