/*
 * Looks for something the player has not met before by collecting the waves and dangers of the
 * earlier main levels and of this level's earlier waves. A new danger is reported before a new
 * monster, and one finding ends the search.
 */
#include "Game/Battle/NewOnTheRoad.h"

#include "CommonUI/Texts/Language.h"
#include "GameLogic/Levels/LevelConfiguration.h"
#include "GameLogic/Levels/MonsterWaveConfiguration.h"
#include "GameLogic/ProgressionConfiguration.h"

#include <algorithm>

namespace Client {

using namespace GameLogic;
using QorCore::TextKey;

// The wave counts from 0 and must exist in the level.
std::optional<TextKey> FindNewOnTheRoad(const LogicConfiguration& rules, const LevelConfiguration& level, int wave)
{
    // The waves that lie behind, and the dangers.
    MonsterWaveConfiguration::WaveList known(level.Waves.begin(), level.Waves.begin() + wave);
    // From wave 1 on the danger counts as known, so it is announced with wave 0 alone.
    bool isDangerKnown = !level.DangerAreaId || wave > 0;
    for (const auto& [id, earlier] : rules.Progression->MainLevels) {
        if (id == level.Id)
            break;
        known.AddRange(earlier->Waves);
        isDangerKnown |= earlier->DangerAreaId == level.DangerAreaId;
    }
    if (!isDangerKnown)
        return TextKey("battle.message.new_danger." + level.DangerAreaId.ToString());

    const auto knownMonsters = MonsterWaveConfiguration::GetWavesMonsterIds(known);
    for (const MonsterConfigId& id : MonsterWaveConfiguration::GetWavesMonsterIds({level.Waves[wave]})) {
        if (!knownMonsters.Contains(id))
            return TextKey("battle.message.new_monster", TextKey(Language::GetCardNameKey(id)));
    }
    return std::nullopt;
}

} // namespace Client
