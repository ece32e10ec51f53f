/*
 * Checks that the duel history holds each duel once, keeps it over a restart and begins anew when
 * its stored text is damaged. Every game of a test starts on the same Device folder, so a later
 * one reads what an earlier one saved. For that the preferences must be saved and the earlier game
 * destroyed before the next one starts.
 */
#include "Game/Pvp/PvpHistoryManager.h"

#include "Engine/Files/PreferenceStore.h"
#include "GameLogic/Profile/PlayerData.h"
#include "GameLogic/Pvp/PvpOperations.h"
#include "GameServer/ServerProcess.h"
#include "GameServer/TestClient.h"
#include "Networking/GameTime.h"
#include "Scripts/Core/PlayedGame.h"

#include <gtest/gtest.h>

using namespace Client;
using namespace GameLogic;

namespace {

class PvpHistoryManagerTest : public testing::Test {
protected:
    // Plays until the history has arrived, so CountDuels may use the result of RequestHistory
    // without checking it for null.
    std::unique_ptr<PlayedGame> StartGame() const
    {
        auto game = std::make_unique<PlayedGame>(Device, Server.Port(), Server.Pin());
        game->PlayUntil([&] { return bool(game->Get<PvpHistoryManager>().RequestHistory()); });
        return game;
    }
    static int CountDuels(PvpHistoryManager& history)
    {
        return history.RequestHistory()->GetAllResults(Networking::GameTime::ServerTimeSeconds()).Count();
    }

    GameServer::ServerProcess Server {*GameServer::MakeConfiguration(), {"--seasoned", "1"}};
    const Engine::DataFolder Device {""};
};

} // namespace

TEST_F(PvpHistoryManagerTest, HoldsEachDuelOnce)
{
    auto game = StartGame();
    auto& history = game->Get<PvpHistoryManager>();
    const int64_t now = Networking::GameTime::ServerTimeSeconds();
    const auto duel = [&](int64_t time, const std::string& opponent, bool isAttack) {
        const auto result = New<PvpResult>();
        result->ServerTime = time;
        result->Opponent = New<PlayerData>(BsonObjectId(opponent), PlayerName("Otto"), AvatarConfigId("bear"), 3);
        result->IsAsync = isAttack;
        return result;
    };
    const auto attack = New<ApplyAsyncPvpResultOperation>();
    attack->Result = duel(now, "1", true);
    // The same operation comes twice. It is returned as processed both times, but must add its
    // duel just once.
    for (int i = 0; i < 2; ++i)
        EXPECT_EQ(history.ProcessPendingOperations({attack}).Count(), 1);
    EXPECT_EQ(CountDuels(history), 1);
    // Each of these differs from the first duel in one respect: the kind, the opponent or the
    // time. All three count as duels of their own, which makes 1 + 3 = 4.
    for (const auto& other : {duel(now, "1", false), duel(now, "2", true), duel(now - 1, "1", true)})
        history.AddOwnResult(other);
    EXPECT_EQ(CountDuels(history), 4);
    game->World.Part<Engine::PreferenceStore>().Save();
    // Assigning the new game directly would start it while the old one still runs on the same
    // folder.
    game.reset();
    game = StartGame();
    EXPECT_EQ(CountDuels(game->Get<PvpHistoryManager>()), 4) << "Also when the game starts again";
}

TEST_F(PvpHistoryManagerTest, ForgetsADamagedHistory)
{
    for (const char* text : {"{", R"({"results":null})", R"({"results":{"oldestIndex":9,"items":[]}})",
             R"({"results":{"oldestIndex":0,"items":[null]}})",
             R"({"results":{"oldestIndex":0,"items":[{"st":1,"opn":null,"tro":1,"asy":true}]}})"}) {
        {
            // The inner scope ends this game before the next one opens the folder.
            const auto before = StartGame();
            before->World.Part<Engine::PreferenceStore>().SetString("PvpHistory", text);
            before->World.Part<Engine::PreferenceStore>().Save();
        }
        const auto game = StartGame();
        EXPECT_EQ(CountDuels(game->Get<PvpHistoryManager>()), 0) << text;
        EXPECT_NE(game->Log.Take().find("Invalid persistent JSON found for PvpHistory"), std::string::npos) << text;
    }
}
