/*
 * Describes the player's actions for JSON: the base class supplies the type tag and the shared
 * tick, and each subclass adds its own data under short keys.
 */
#include "GameLogic/Battle/Simulation/PlayerAction.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

JsonInfo PlayerAction::GetJsonInfo()
{
    // A new kind of action must be added to this list, because the tag picks the subclass.
    // EnumAsInt stores the tag as a number.
    return Describe<PlayerAction>("PlayerAction")
        .TypeTag<&PlayerAction::ActionType, PlaceTowerAction, UseSpellAction, FleeAction, DiscardHandAction>(
            "typ", EnumAsInt)
        .Member("t", &PlayerAction::Tick);
}

JsonInfo PlaceTowerAction::GetJsonInfo()
{
    return Describe<PlaceTowerAction, PlayerAction>("PlaceTowerAction")
        .Member("si", &PlaceTowerAction::SlotIndex)
        .Member("cd", &PlaceTowerAction::Definition);
}

JsonInfo UseSpellAction::GetJsonInfo()
{
    return Describe<UseSpellAction, PlayerAction>("UseSpellAction")
        .Member("sid", &UseSpellAction::SpellId)
        .Member("pos", &UseSpellAction::Position);
}

JsonInfo FleeAction::GetJsonInfo()
{
    return Describe<FleeAction, PlayerAction>("FleeAction");
}

JsonInfo DiscardHandAction::GetJsonInfo()
{
    return Describe<DiscardHandAction, PlayerAction>("DiscardHandAction");
}

} // namespace GameLogic
