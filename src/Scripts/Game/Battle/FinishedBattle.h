#pragma once

#include "Support/Ref.h"

#include <functional>

namespace GameLogic {

class BattleData;
class BattleResult;
class FinishBattleOperation;

} // namespace GameLogic

namespace Client {

/// A battle that is over. The server's answer may come before or after the result is shown.
class FinishedBattle {
public:
    using Answer = Support::Ref<GameLogic::FinishBattleOperation>;

    FinishedBattle(
        Support::Ref<GameLogic::BattleResult> result, Support::Ref<GameLogic::BattleData> data, int trophiesBefore)
        : Result(std::move(result)), Data(std::move(data)), TrophiesBefore(trophiesBefore)
    {
    }

    const Support::Ref<GameLogic::BattleResult> Result;
    const Support::Ref<GameLogic::BattleData> Data;
    const int TrophiesBefore;

    void SetAnswer(const Answer& answer)
    {
        _answer = answer;
        Tell();
    }
    /// Calls back once, at once when the answer is there.
    void WhenAnswered(std::function<void(const GameLogic::FinishBattleOperation&)> onAnswer)
    {
        _onAnswer = std::move(onAnswer);
        Tell();
    }

private:
    void Tell()
    {
        if (_answer && _onAnswer)
            std::exchange(_onAnswer, nullptr)(*_answer);
    }

    Answer _answer;
    std::function<void(const GameLogic::FinishBattleOperation&)> _onAnswer;
};

} // namespace Client
