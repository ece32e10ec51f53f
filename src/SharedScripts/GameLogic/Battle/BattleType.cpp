/*
 * Sorts battle types into pvp and pve, where pve is whatever is not pvp.
 */
#include "GameLogic/Battle/BattleType.h"

#include "Support/Exception.h"

namespace GameLogic {

bool IsPvp(BattleType type)
{
    switch (type) {
    case BattleType::Pvp:
        return true;
    case BattleType::TutorialLevel:
    case BattleType::MainLevel:
    case BattleType::QuestLevel:
    case BattleType::Horde:
        return false;
    }
    // Without a default case, compilers can warn when a new type is missing above.
    throw Support::GameLogicException("Unhandled battle type " + Support::ToText(type));
}

bool IsPve(BattleType type)
{
    return !IsPvp(type);
}

} // namespace GameLogic
