/*
 * Compares the ids in the present rules with those in the next ones and throws if any have
 * disappeared. Only keys are compared, so new ids and changed settings under an old id pass.
 */
#include "GameLogic/Withdrawal.h"

#include "GameLogic/Alliance/AllianceConfiguration.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Items/InventoryConfiguration.h"
#include "GameLogic/Pvp/PvpConfiguration.h"
#include "GameLogic/Quests/QuestsConfiguration.h"
#include "Support/Text.h"

namespace GameLogic {

void RefuseWithdrawal(const LogicConfiguration& present, const LogicConfiguration& next)
{
    // Collects the missing ids of all tables before throwing, so that one error names them all.
    std::vector<std::string> lost;
    const auto compare = [&](const std::string& place, const auto& held, const auto& known) {
        // Goes through the present ids only, which makes the check one-sided. A missing tower is
        // listed as battle.towers[id].
        for (const auto& id : held.Keys()) {
            if (!known.ContainsKey(id))
                lost.push_back(place + "[" + ToText(id) + "]");
        }
    };
    compare("battle.towers", present.Battle->Towers, next.Battle->Towers);
    compare("battle.monsters", present.Battle->Monsters, next.Battle->Monsters);
    compare("inventory.emblems", present.Inventory->Emblems, next.Inventory->Emblems);
    compare("quests.quests", present.Quests->Quests, next.Quests->Quests);
    // Stored opponents refer to them.
    compare("pvp.tiers", present.Pvp->Tiers, next.Pvp->Tiers);
    compare("alliances.hordes", present.Alliances->Hordes, next.Alliances->Hordes);
    // The loot is checked by its own keys; a tier kept in pvp.tiers can still be missing here.
    compare("alliances.hordeLootByTier", present.Alliances->HordeLootByTier, next.Alliances->HordeLootByTier);
    if (!lost.empty())
        throw Exception("The new rules lack what players may have: " + Join(lost, ", "));
}

} // namespace GameLogic
