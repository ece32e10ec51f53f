/*
 * Puts a progress made on the spot into a running game, so that tests can use its managers without
 * a login.
 */
#pragma once

#include "Core/Progress/GameProgressManager.h"
#include "RunningGame.h"
#include "SharedScripts/GameLogic/TestConfiguration.h"
#include "Support/RulesHost.h"

namespace Client {

/// A new player with 150 gems, who has not reached the server yet.
class OfflineFixture : public testing::Test {
protected:
    OfflineFixture()
    {
        GameLogic::GameProgress progress(GameLogic::ReadTestConfiguration(), Support::RulesHost::MachineTimeSeconds(),
            Support::DeterministicRandom::WithSeed(1));
        // Adds only the difference, so the balance is 150 whatever a new progress starts with.
        progress.AddEntity(GameLogic::CurrencyType::Gems, 150 - progress.Gems());
        Game.SetProgress(progress);
    }

    const Engine::DataFolder Data {""};
    RunningGame Game {Data, 1, "", AllManagers};
    GameProgressManager& Player = Game.Get<GameProgressManager>();
};

} // namespace Client
