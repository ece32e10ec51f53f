/*
 * Defines the operations that start, abort and advance a tutorial.
 */
#pragma once

#include "GameLogic/Operations/Operation.h"
#include "GameLogic/Tutorials/TutorialsConfiguration.h"

namespace GameLogic {

class StartTutorialOperation final : public Operation {
public:
    StartTutorialOperation() = default;
    explicit StartTutorialOperation(TutorialId id) : Id(id) { }

    OperationType GetOperationType() const override { return OperationType::StartTutorial; }

    // None until it is set or read from JSON.
    TutorialId Id {};

    static JsonInfo GetJsonInfo();
};

class AbortTutorialOperation final : public Operation {
public:
    OperationType GetOperationType() const override { return OperationType::AbortTutorial; }

    static JsonInfo GetJsonInfo();
};

// Carries no choice between advancing and completing: TutorialsState decides by whether the
// current checkpoint is the last of its tutorial.
class AdvanceOrCompleteCurrentTutorialOperation final : public Operation {
public:
    OperationType GetOperationType() const override { return OperationType::AdvanceOrCompleteCurrentTutorial; }

    static JsonInfo GetJsonInfo();
};

} // namespace GameLogic
