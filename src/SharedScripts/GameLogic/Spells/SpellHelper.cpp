/*
 * Derives the strength of spells from the tower cards in a deck.
 */
#include "GameLogic/Spells/SpellHelper.h"

#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/DeckData.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Towers/TowerDefinition.h"

namespace GameLogic {

Fix SpellHelper::CalculateSpellDamageMultiplier(const DeckData& deck, const Ref<LogicConfiguration>& logicConfig)
{
    Fix sum;
    int count = 0;
    for (const CardDefinition& card : deck.Cards) {
        const TowerConfigId& towerId = card.ConfigId.AsTowerConfigId();
        // Cards that aren't towers, such as spells, have no tower id and don't affect the average.
        if (!towerId)
            continue;
        const Fix estimate = logicConfig->Battle->GetTowerConfiguration(towerId)
                                 ->ToDefinition(card.Level, logicConfig, 0)
                                 ->DamagePerTickEstimate();
        // A healing tower lowers the sum, though it isn't counted. The server does the same.
        sum += estimate;
        count += estimate > Fix::Zero;
    }
    // Estimates of 6, 4 and -2 give 8 / 2 = 4. The check also prevents a division by zero when no
    // tower does damage.
    return count == 0 ? Fix::One : sum / count;
}

} // namespace GameLogic
