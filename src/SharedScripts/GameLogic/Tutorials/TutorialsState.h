#pragma once

#include "GameLogic/ProgressPointer.h"
#include "GameLogic/Tutorials/TutorialsConfiguration.h"

namespace GameLogic {

class Operation;
class StartTutorialOperation;

/// A tutorial that was started and not aborted.
class TutorialState {
public:
    TutorialId Id {};
    bool Completed = false;

    static const JsonInfo& GetJsonInfo();
};

/// Which tutorial runs, how far it is, and which are behind the player. At most one runs at a time.
class TutorialsState {
public:
    IndexedDictionary<TutorialId, TutorialState> TutorialStates;
    TutorialId CurrentTutorial {};
    TutorialCheckpointId CurrentCheckpoint {};

    void Init(GameProgress& progress, bool firstTime);

    bool AnyTutorialInProgress() const { return CurrentTutorial != TutorialId::None; }
    bool IsCurrentTutorialEnabled() const;
    bool IsTutorialCompleted(TutorialId id) const;
    bool IsTutorialInProgress(TutorialId id) const;

    bool CanStartTutorial(TutorialId id) const;
    /// Whether the running tutorial has lost its ground.
    bool ShouldAbortTutorial() const;
    /// Whether it is about something that players no longer have, since it was switched off.
    bool HasLostFeature() const;
    bool CanAdvanceCurrentTutorial() const;

    void StartTutorial(const StartTutorialOperation& operation);
    /// Moves to the next checkpoint; behind the last one the tutorial is completed.
    void AdvanceOrCompleteCurrentTutorial();
    /// An aborted tutorial may start again.
    void AbortTutorial();

    /// Called after every operation: the two battles of the onboarding complete the first two levels, however they end.
    void PostApply(const Operation& operation);

    static const JsonInfo& GetJsonInfo();

private:
    const TutorialsConfiguration& Config() const;
    bool HasCardToLevelUp() const;
    bool CanPayFirstLevelUp() const;
    bool HasTowerToAdd() const;
    void CompleteCurrentTutorial();
    void Reset(bool aborted);

    ProgressPointer _progress;
};

} // namespace GameLogic
