#pragma once

#include "GameLogic/OperationResult.h"

namespace GameLogic {

class GameProgress;
class Operation;

/// Passes each operation to the part of the progress that handles it.
class OperationDispatch {
public:
    /// Throws for an operation that no rule handles.
    static OperationResult Apply(GameProgress& progress, Operation& operation);
};

} // namespace GameLogic
