#pragma once

#include "GameLogic/OperationResult.h"

namespace GameLogic {

class GameProgress;
class Operation;

/// Knows for each operation which part of the progress carries it out.
class OperationDispatch {
public:
    /// An operation that the client and the server don't share throws.
    static OperationResult Apply(GameProgress& progress, Operation& operation);
};

} // namespace GameLogic
