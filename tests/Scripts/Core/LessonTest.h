#pragma once

#include "GameLogic/GameProgress.h"
#include "GameLogic/Tutorials/TutorialsState.h"
#include "TouchedGame.h"

#include <set>

namespace Client {

/// A player does what the lessons ask for, in a game that may be killed at any step.
class LessonTest : public testing::Test {
protected:
    explicit LessonTest(GameServer::ServerProcess::Options options = {}) : Server(std::move(options)) { }

    /// Kills the game that runs.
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

    /// Obeys until the lesson is over. The game is killed and started again at those steps, when they come for the
    /// first time.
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

    /// Starts the game for a player who knows what comes before that lesson.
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
