#pragma once

#include "Support/Enum.h"
#include "Support/Fix.h"

namespace Support {
class JsonInfo;
}

namespace GameLogic {

using namespace Support;

DEFINE_ENUM(MonsterCategory, Regular, Elite, Boss, Champion, Minor);

/// Special monsters get a health bar and a larger appearance.
bool IsSpecial(MonsterCategory category);
/// From Minor with 0 to Boss with 4.
int GetMonsterCategoryPriority(MonsterCategory category);

/// Settings shared by all monsters of a category.
class MonsterCategoryConfiguration {
public:
    MonsterCategory Category {};
    Fix Size;
    Fix CollisionDrag;
    Fix Mass;
    /// The lives that the monster takes when it reaches the castle.
    int CastleDamage = 0;
    /// The monster's share of what its wave gives.
    Fix EnergyShares;
    Fix PushbackMultiplier;
    /// After a slow ends, the monster is immune to slows for this time.
    int StunLockPreventionDurationTicks = 0;
    /// The number of equal parts of its health after each of which it gives energy.
    int HealthEnergyFractions = 0;

    static JsonInfo GetJsonInfo();
};

} // namespace GameLogic
