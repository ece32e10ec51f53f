/*
 * Checks when the game asks for a rating and what each answer leads to. RatedGame starts on a
 * given device folder with its clock some weeks ahead, ComeHome brings the player back from a
 * battle, and TakeCalls tells what has reached the local services. Answers are remembered on the
 * device from one game to the next, so the order of the games matters.
 */
#include "Game/Rating/RatingDialog.h"

#include "Engine/Services/LocalServices.h"
#include "Game/Home/HomeActivity.h"
#include "GameLogic/Battle/BattleResult.h"
#include "Scripts/Core/TouchedGame.h"

#include <gmock/gmock.h>

using namespace Client;
using testing::Contains;

namespace {

/// A player after the lessons, with a store that accepts ratings.
class RatedGame : public TouchedGame {
public:
    RatedGame(const Engine::DataFolder& device, const GameServer::ServerProcess& server, int week)
        : TouchedGame(device, server)
    {
        FrameLength = 0.05;
        // Week 2, for example, puts the clock 1'209'600 seconds ahead. This happens before the
        // home screen is awaited, as does setting the store page.
        static_cast<Engine::TestClock&>(World.Clock().Source()).Sleep(week * 7.0 * 24 * 3600);
        World.Part<Engine::LocalServices>();
        World.Part<Engine::Settings>().StorePage = StorePage;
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
    // Taking the calls also empties the list, so a check sees only what came after the last one.
    Support::List<std::string> TakeCalls() { return std::exchange(World.Part<Engine::LocalServices>().Calls, {}); }
    bool HasShownStore()
    {
        return World.Part<Engine::Host>().Platform().OpenedAddresses.Contains(std::string(StorePage));
    }

private:
    static constexpr const char* StorePage = "store://wayfarers";
};

} // namespace

TEST(RatingDialog, AsksWinnersUntilTheyAnswer)
{
    ShippedServer server({"--seasoned", "1"});
    const Engine::DataFolder devices[] {Engine::DataFolder(""), Engine::DataFolder("")};
    for (const Engine::DataFolder& device : devices) {
        RatedGame game(device, server, 0);
        game.ComeHome(true);
        EXPECT_FALSE(game.IsAsked()) << "Too early in the game";
        EXPECT_THAT(game.TakeCalls(), Contains("rating.application Wayfarers"));
    }
    constexpr int DaysOfPlay = 3;
    // Three days are 259'200 seconds. The games above ran before this and were too early for the
    // question.
    server.Tell("time " + std::to_string(DaysOfPlay * 24 * 3600));

    const struct {
        int Device;
        int Week;
        std::string Call;
        std::function<void(RatedGame&)> Answer;
    } answers[] = {
        {0, 0, "rating.later", [](RatedGame& game) { game.Touch("Close"); }},
        {0, 1, "rating.later", [](RatedGame& game) { game.TapBeside(); }},
        {0, 2, "rating.later", [](RatedGame& game) { game.PressBackKey(); }},
        {0, 3, "rating.rate", [](RatedGame& game) { game.Touch("High"); }},
        {1, 0, "rating.decline",
            [](RatedGame& game) {
                game.Touch("Low");
                // Closing the request for feedback counts as declining, not as "later".
                game.RunUntil([&] { return game.Shows("Tell us"); });
                game.TapBeside();
            }},
    };
    for (const auto& answer : answers) {
        SCOPED_TRACE(answer.Call);
        RatedGame game(devices[answer.Device], server, answer.Week);
        game.ComeHome(false);
        EXPECT_FALSE(game.IsAsked());
        game.ComeHome(true);
        ASSERT_TRUE(game.IsAsked());
        // Drops the calls made before the answer.
        game.TakeCalls();
        answer.Answer(game);
        game.RunFor(1);
        EXPECT_TRUE(game.IsOnTop<HomeActivity>());
        EXPECT_THAT(game.TakeCalls(), Contains(answer.Call));
        EXPECT_EQ(game.HasShownStore(), answer.Call == "rating.rate");
        game.ComeHome(true);
        EXPECT_FALSE(game.IsAsked()) << "Not twice in a row";
        EXPECT_EQ(game.Log.Take(), "");
    }
    for (const Engine::DataFolder& device : devices) {
        // Even 100 weeks later neither device is asked, so rating and declining are both final.
        RatedGame game(device, server, 100);
        game.ComeHome(true);
        EXPECT_FALSE(game.IsAsked()) << "Already answered";
    }
}
