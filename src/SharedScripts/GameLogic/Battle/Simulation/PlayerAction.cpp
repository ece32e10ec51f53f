#include "GameLogic/Battle/Simulation/PlayerAction.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

const JsonInfo& PlayerAction::GetJsonInfo()
{
    static const JsonInfo info = Describe<PlayerAction>("PlayerAction")
                                     .TypeTag<&PlayerAction::ActionType>("typ",
                                         {{PlayerActionType::PlaceTower, PlaceTowerAction::GetJsonInfo},
                                             {PlayerActionType::UseSpell, UseSpellAction::GetJsonInfo},
                                             {PlayerActionType::Flee, FleeAction::GetJsonInfo},
                                             {PlayerActionType::DiscardHand, DiscardHandAction::GetJsonInfo}},
                                         EnumAsInt)
                                     .Member("t", &PlayerAction::Tick);
    return info;
}

const JsonInfo& PlaceTowerAction::GetJsonInfo()
{
    static const JsonInfo info = Describe<PlaceTowerAction, PlayerAction>("PlaceTowerAction")
                                     .Member("si", &PlaceTowerAction::SlotIndex)
                                     .Member("cd", &PlaceTowerAction::Definition);
    return info;
}

const JsonInfo& UseSpellAction::GetJsonInfo()
{
    static const JsonInfo info = Describe<UseSpellAction, PlayerAction>("UseSpellAction")
                                     .Member("sid", &UseSpellAction::SpellId)
                                     .Member("pos", &UseSpellAction::Position);
    return info;
}

const JsonInfo& FleeAction::GetJsonInfo()
{
    static const JsonInfo info = Describe<FleeAction, PlayerAction>("FleeAction");
    return info;
}

const JsonInfo& DiscardHandAction::GetJsonInfo()
{
    static const JsonInfo info = Describe<DiscardHandAction, PlayerAction>("DiscardHandAction");
    return info;
}

} // namespace GameLogic
