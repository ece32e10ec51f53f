/*
 * Builds the data of a battle from the rules alone, without a player. MakeBattle picks the kind,
 * fills in what that kind needs and lets PrepareBattle do the rest, which is the same for each of
 * them.
 */
#include "PreparedBattle.h"

#include "GameLogic/Alliance/AllianceConfiguration.h"
#include "GameLogic/Alliance/HordeConfiguration.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Levels/LevelConfiguration.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Monsters/MonsterConfiguration.h"
#include "GameLogic/Pvp/OpponentData.h"
#include "GameLogic/Quests/QuestConfiguration.h"
#include "GameLogic/Quests/QuestsConfiguration.h"
#include "SharedScripts/GameLogic/Battle/Simulation/BattlePlayer.h"

namespace Client {

using namespace GameLogic;

static Ref<BattleData> MakeDuel(const LogicConfiguration& rules)
{
    const auto opponent = New<OpponentData>();
    opponent->Id = BsonObjectId("marigold");
    opponent->Name = PlayerName("Marigold");
    opponent->AvatarId = AvatarConfigId("bear");
    // Takes the first monsters that have details for duels, each at 1, until the deck is full. If
    // fewer of them have such details, the deck stays smaller.
    for (const auto& [id, monster] : rules.Battle->Monsters) {
        if (monster->PvpDetails && opponent->MonsterDeck.Count() < rules.Battle->MonsterDeckSize)
            opponent->MonsterDeck.Add({id, 1});
    }
    const auto battle = New<PvpBattleData>();
    battle->OpponentData = opponent;
    return battle;
}

static Ref<BattleData> MakeHorde(const LogicConfiguration& rules)
{
    // Needs at least one horde in the rules, as the quest below needs at least one quest.
    const HordeConfiguration& horde = *rules.Alliances->Hordes.Values()[0];
    const auto battle = New<HordeBattleData>();
    battle->HordeInstanceId = HordeInstanceId(1);
    battle->HordeConfigId = horde.Id;
    battle->LevelId = horde.LevelConfig->Id;
    battle->HordeLevel = 1;
    // Both values are the same, so the horde starts unhurt.
    battle->HordeHp = battle->HordeMaxHp = 400;
    // The latest time there is, so the horde does not escape during a test.
    battle->HordeEscapeTime = INT64_MAX;
    return battle;
}

Ref<BattleData> MakeBattle(BattleType type, const LogicConfiguration& rules, int firstTower, int towers)
{
    Ref<BattleData> battle;
    if (type == BattleType::Pvp) {
        battle = MakeDuel(rules);
    } else if (type == BattleType::Horde) {
        battle = MakeHorde(rules);
    } else if (type == BattleType::QuestLevel) {
        const QuestConfiguration& quest = *rules.Quests->Quests.Values()[0];
        const auto level = New<QuestLevelBattleData>();
        level->QuestId = quest.Id;
        level->LevelId = quest.GetLevel(0)->Id;
        battle = level;
    } else {
        const auto level = New<MainLevelBattleData>();
        // Each type not named above ends up here, with a fixed level.
        level->LevelId = LevelConfigId("level_14");
        battle = level;
    }
    // Comes last, since it needs the finished data, whatever its kind.
    PrepareBattle(*battle, rules, 0, firstTower, towers);
    return battle;
}

} // namespace Client
