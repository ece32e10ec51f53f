#pragma once

#include "GameLogic/Ids.h"
#include "Support/Ref.h"

namespace GameLogic {

class IBattleDataRecorder;
class OpponentData;

DEFINE_ENUM(BattleOutcome, Victory, Defeat, Flight, Timeout);

/// How a battle ended.
class BattleResult {
public:
    virtual ~BattleResult() = default;
    virtual std::string ToString() const = 0;

    bool IsVictory = false;
    bool Fled = false;
    bool OutOfTime = false;
    int MonstersKilled = 0;
    int LivesLeft = 0;
    int Ticks = 0;
    /// The statistics of the simulation, for the server.
    Ref<IBattleDataRecorder> Recorder;

    BattleOutcome Outcome() const;

protected:
    /// The lines with which ToString ends for every kind of battle.
    std::string Details() const;
};

class LevelBattleResult final : public BattleResult {
public:
    explicit LevelBattleResult(LevelConfigId levelId) : _levelId(std::move(levelId)) { }

    std::string ToString() const override;

private:
    LevelConfigId _levelId;
};

class PvpBattleResult final : public BattleResult {
public:
    PvpBattleResult(int trophyDelta, Ref<const OpponentData> opponent)
        : TrophyDelta(trophyDelta), Opponent(std::move(opponent))
    {
    }

    int TrophyDelta;
    Ref<const OpponentData> Opponent;

    std::string ToString() const override;
};

} // namespace GameLogic
