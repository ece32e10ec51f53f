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

    static JsonInfo GetJsonInfo();
};

/// The running tutorial, its checkpoint, and the completed tutorials. At most one runs at a time.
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
    /// Whether the running tutorial can no longer go on.
    bool ShouldAbortTutorial() const;
    /// Whether its feature was switched off.
    bool HasLostFeature() const;
    bool CanAdvanceCurrentTutorial() const;

    void StartTutorial(const StartTutorialOperation& operation);
    /// Moves to the next checkpoint; after the last one the tutorial is completed.
    void AdvanceOrCompleteCurrentTutorial();
    /// An aborted tutorial can start again.
    void AbortTutorial();

    /// Called after every operation. The two battles of the onboarding complete the first two levels, whether they are
    /// won or lost.
    void PostApply(const Operation& operation);

    static JsonInfo GetJsonInfo();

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
