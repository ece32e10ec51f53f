#pragma once

#include "Core/Progress/GameProgressManager.h"
#include "SharedScripts/GameLogic/Operations/TirelessPlayer.h"

namespace Client {

/// Plays at random: levels cards up, changes decks, fuses, buys, fights, reads mails and goes through the lessons.
class ScriptedPlayer {
public:
    ScriptedPlayer(GameProgressManager& manager, int seed) : _manager(manager), _seed(seed) { }

    /// Does one thing, unless the game waits for the server.
    void Act();
    /// Ends the current battle at once.
    void Flee() { FinishBattle(0); }
    /// Plays it to its end.
    void Fight() { FinishBattle(INT32_MAX); }

private:
    bool TryToDo(const Support::Ref<GameLogic::Operation>& operation);
    void FinishBattle(int fleesAt);

    GameProgressManager& _manager;
    int _seed;
};

/// Something of the kind that the player could do now.
template <std::derived_from<GameLogic::Operation> T>
Support::Ref<T> FindOperation(const GameLogic::GameProgress& progress, int seed = 1)
{
    GameLogic::TirelessPlayer player(progress, seed);
    for (int i = 0; i < 100'000; ++i) {
        if (const auto operation = player.NextOperation().As<T>())
            return operation;
    }
    throw std::runtime_error("The player can't do that");
}

} // namespace Client
