#pragma once

#include "Support/Enum.h"
#include "Support/Fix.h"

namespace Support {
class JsonInfo;
}

namespace GameLogic {

using namespace Support;

enum class MonsterCategory { Regular, Elite, Boss, Champion, Minor };
ENUM_NAMES(MonsterCategory, Regular, Elite, Boss, Champion, Minor)

/// Whether it gets a health bar and a larger appearance.
bool IsSpecial(MonsterCategory category);
/// From Minor with 0 to Boss with 4.
int GetMonsterCategoryPriority(MonsterCategory category);

/// The numbers that all monsters of a category share.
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
    /// After a slow ended, none takes effect for so long.
    int StunLockPreventionDurationTicks = 0;
    /// The number of equal parts of its health that each give energy when they are gone.
    int HealthEnergyFractions = 0;

    static const JsonInfo& GetJsonInfo();
};

} // namespace GameLogic
