#pragma once

#include "GameLogic/Battle/Simulation/Views.h"

namespace Client {

class BattleObject;

/// Finds the view objects of the battle's entities.
class IViewObjectsFinder {
public:
    virtual ~IViewObjectsFinder() = default;

    /// Null for NoSuid, and when the entity is gone.
    virtual BattleObject* GetObjectBySuid(GameLogic::Suid suid) const = 0;
};

} // namespace Client
