#pragma once

#include "GameLogic/Operations/Operation.h"

namespace GameLogic {

/// Updates the quest slots.
class RefreshQuestsOperation final : public Operation {
public:
    OperationType GetOperationType() const override { return OperationType::RefreshQuests; }
    static JsonInfo GetJsonInfo();
};

} // namespace GameLogic
