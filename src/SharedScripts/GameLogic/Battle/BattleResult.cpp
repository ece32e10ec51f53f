/*
 * Sums up a finished battle as a single outcome and as text with colour tags, a headline for each
 * kind of battle followed by the shared details.
 */
#include "GameLogic/Battle/BattleResult.h"

#include "Support/Text.h"

namespace GameLogic {

// The order matters when several flags are set: running out of time comes before fleeing, and both
// come before IsVictory.
BattleOutcome BattleResult::Outcome() const
{
    if (OutOfTime)
        return BattleOutcome::Timeout;
    if (Fled)
        return BattleOutcome::Flight;
    return IsVictory ? BattleOutcome::Victory : BattleOutcome::Defeat;
}

std::string BattleResult::Details() const
{
    return Format("<color=magenta> - ticks: {0}</color>\n"
                  "<color=magenta> - monsters killed: {1}</color>\n"
                  "<color=magenta> - lives remaining: {2}</color>",
        {std::to_string(Ticks), std::to_string(MonstersKilled), std::to_string(LivesLeft)});
}

std::string LevelBattleResult::ToString() const
{
    return Format("<color=magenta>Battle finished (level id <b>{0}</b>). <b>{1}</b>{2}. See details ↴</color>\n",
               {_levelId.ToString(), IsVictory ? "Victory" : "Defeat", Fled ? " (Fled)" : ""})
        + Details();
}

// Shows the trophy change as calculated. FinishPvpBattle may take fewer, since a player can't drop
// below zero.
std::string PvpBattleResult::ToString() const
{
    return Format("<color=magenta>Pvp Battle finished. <b>{0}</b>{1}. See details ↴</color>\n"
                  "<color=magenta> - trophies: {2}</color>\n",
               {IsVictory ? "Victory" : "Defeat", Fled ? " (Fled)" : "", std::to_string(TrophyDelta)})
        + Details();
}

} // namespace GameLogic
