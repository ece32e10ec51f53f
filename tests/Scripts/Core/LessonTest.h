#pragma once

#include "GameLogic/GameProgress.h"
#include "GameLogic/Tutorials/TutorialsState.h"
#include "TouchedGame.h"

#include <set>

namespace Client {

/// A player who follows the lessons, in a game that may be killed at any step.
class LessonTest : public testing::Test {
protected:
    explicit LessonTest(GameServer::ServerProcess::Options options = {}) : Server(std::move(options)) { }

    /// Kills the running game first.
    void Start()
    {
        Game.emplace(Device, Server);
        Game->FrameLength = 0.05;
    }
    TutorialStepId Step() { return Game->Player().CurrentTutorialStep(); }
    const GameLogic::TutorialsState& Lessons() { return *Game->Progress().TutorialsState; }

    virtual void Obey()
    {
        const TutorialStepId step = Step();
        const bool wasTold = Game->Obey();
        Game->RunUntil([&] { return Step() != step || wasTold; });
    }

    /// Follows the lesson to its end. At the first occurrence of each given step the game is killed and started again.
    void Learn(GameLogic::TutorialId lesson, std::set<TutorialStepId> fatal)
    {
        while (!Lessons().IsTutorialCompleted(lesson)) {
            if (fatal.erase(Step()) > 0) {
                Start();
                Game->RunUntil([&] { return Game->IsPlaying(); });
            } else {
                Obey();
            }
        }
        EXPECT_TRUE(fatal.empty());
        EXPECT_EQ(Game->Log.Take(), "");
    }

    /// Starts the game for a player who has finished the earlier lessons.
    void StartWith(GameLogic::TutorialId lesson)
    {
        do {
            while (Game && Lessons().AnyTutorialInProgress())
                Game->Player().AdvanceOrCompleteCurrentTutorial();
            if (Game)
                Game->RunFor(5);
            Start();
            Game->RunUntil([&] { return Game->IsPlaying(); });
        } while (!Lessons().IsTutorialInProgress(lesson));
    }

    ShippedServer Server;
    const Engine::DataFolder Device {""};
    std::optional<TouchedGame> Game;
};

} // namespace Client
