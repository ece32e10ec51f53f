#pragma once

#include "GameLogic/Battle/Simulation/Views.h"

namespace Client {

class BattleObject;

/// Knows what stands for the entities of the battle.
class IViewObjectsFinder {
public:
    virtual ~IViewObjectsFinder() = default;

    /// Null for what is gone, and for no id.
    virtual BattleObject* GetObjectBySuid(GameLogic::Suid suid) const = 0;
};

} // namespace Client
