#include "Game/Rating/RatingDialog.h"

#include "Engine/Services/LocalServices.h"
#include "Game/Home/HomeActivity.h"
#include "GameLogic/Battle/BattleResult.h"
#include "Scripts/Core/TouchedGame.h"

#include <gmock/gmock.h>

using namespace Client;
using testing::Contains;

namespace {

/// A player who knows the lessons, on a device whose store wants to be rated.
class RatedGame : public TouchedGame {
public:
    RatedGame(const Engine::DataFolder& device, const GameServer::ServerProcess& server) : TouchedGame(device, server)
    {
        FrameLength = 0.05;
        World.Part<Engine::LocalServices>();
        Await<HomeActivity>();
    }

    void ComeHome(bool isVictory)
    {
        const auto result = Support::New<GameLogic::LevelBattleResult>(GameLogic::LevelConfigId("level_1"));
        result->IsVictory = isVictory;
        Screens().StartHomeActivity(result);
        RunFor(2);
    }
    bool IsAsked() { return Screens().IsDialogActive<RatingDialog>(); }
    Support::List<std::string> TakeCalls() { return std::exchange(World.Part<Engine::LocalServices>().Calls, {}); }
};

} // namespace

TEST(RatingDialog, AsksWinnersAndHandsTheirAnswerOn)
{
    ShippedServer server({"--seasoned", "1"});
    const Engine::DataFolder device("");
    {
        RatedGame game(device, server);
        game.ComeHome(true);
        EXPECT_FALSE(game.IsAsked()) << "He has hardly begun";
    }
    constexpr int DaysOfPlay = 3;
    server.Tell("time " + std::to_string(DaysOfPlay * 24 * 3600));

    const struct {
        std::string Call;
        std::function<void(RatedGame&)> Answer;
        bool IsFinal = false;
    } answers[] = {
        {"rating.later", [](RatedGame& game) { game.Touch("Close"); }},
        {"rating.later", [](RatedGame& game) { game.TapBeside(); }},
        {"rating.rate", [](RatedGame& game) { game.Touch("High"); }, true},
        {"rating.decline",
            [](RatedGame& game) {
                game.Touch("Low");
                game.RunUntil([&] { return game.Shows("Tell us"); });
                game.TapBeside();
            },
            true},
    };
    std::optional<RatedGame> game;
    for (const auto& answer : answers) {
        SCOPED_TRACE(answer.Call);
        if (!game)
            game.emplace(device, server);
        game->ComeHome(false);
        EXPECT_FALSE(game->IsAsked());
        game->ComeHome(true);
        ASSERT_TRUE(game->IsAsked());
        game->TakeCalls();
        answer.Answer(*game);
        game->RunFor(1);
        EXPECT_TRUE(game->IsOnTop<HomeActivity>());
        EXPECT_THAT(game->TakeCalls(), Contains(answer.Call));
        EXPECT_EQ(game->Log.Take(), "");
        if (!answer.IsFinal)
            continue;
        game->ComeHome(true);
        EXPECT_FALSE(game->IsAsked());
        game.reset();
    }
}
