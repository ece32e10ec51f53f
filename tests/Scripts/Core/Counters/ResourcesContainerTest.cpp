/*
 * Compares the numbers a container shows for a seasoned player with the amounts in that player's
 * progress. The lambdas shown and owned reduce both sides to one string, so they must list the
 * amounts in the same order. The comparison is made after the container is configured and again
 * after card upgrades have changed a balance.
 */
#include "Core/Counters/ResourcesContainer.h"

#include "Engine/Interface/Canvas.h"
#include "GameLogic/Operations/RootOperations.h"
#include "GameServer/ServerProcess.h"
#include "GameServer/TestClient.h"
#include "Scripts/Core/PlayedGame.h"
#include "Scripts/Core/ScriptedPlayer.h"

using namespace Client;
using namespace GameLogic;
using Engine::SceneObject;

TEST(ResourcesContainer, CountsWhatThePlayerHas)
{
    GameServer::ServerProcess server(*GameServer::MakeConfiguration(), {"--seasoned", "1"});
    const Engine::DataFolder device {""};
    PlayedGame game(device, server.Port(), server.Pin());
    game.World.UseContent();
    // The game has looked for presets already and knows none.
    game.World.AddFile("head.tree",
        *game.World.Resources().ReadFile("presets.tree") + "\nHead + Canvas + CanvasScaler\n    :resources\n");
    const SceneObject& head = Copy(*game.World.Resources().Load<SceneObject>("head"));
    auto& container = head.Child(0).Require<ResourcesContainer>();
    // Drops what loading has logged, so that the next check sees the messages of Configure alone.
    game.Log.Take();

    // Two of the six entries are refused with a message, which leaves four numbers to compare.
    container.Configure({CurrencyType::Gems, EnergyType::PveEnergy, CurrencyType::Gold,
        CardConfigId(TowerConfigId("bow")), CurrencyType::FuseCoin, CurrencyType::Trophies});
    EXPECT_EQ(game.Log.Take(),
        "No indicator exists for bow\n"
        "The view header template has not enough currency indicators for Trophies\n");
    const auto shown = [&] {
        std::string all;
        for (const ResourceIndicator* indicator : head.GetAllInChildren<ResourceIndicator>()) {
            if (indicator->Object().IsActive())
                all += indicator->Object().FindChild("Well")->FindChild("Number")->Require<QorCore::QorTextUI>().Text()
                    + " ";
        }
        return all;
    };
    const auto owned = [&] {
        const GameProgress& progress = game.Player.CurrentProgress();
        // Energy comes first although Gems are configured first: this is the order of the
        // indicators in the hierarchy, not that of the call.
        std::string all = std::to_string(progress.GetEnergy(EnergyType::PveEnergy)->GetCurrentAmount()) + " ";
        for (const CurrencyType currency : {CurrencyType::Gems, CurrencyType::Gold, CurrencyType::FuseCoin})
            all += QorCore::Language::ShortenedNumber(progress.GetBalance(currency)) + " ";
        return all;
    };
    game.World.Frame();
    EXPECT_EQ(shown(), owned());

    // One upgrade may be too cheap to alter a shortened number, so upgrades go on until the text
    // differs.
    const std::string before = owned();
    // Large amounts are shown in thousands.
    while (owned() == before)
        game.Player.LevelUpCard(FindOperation<LevelUpCardOperation>(game.Player.CurrentProgress())->CardId);
    game.World.Frame();
    EXPECT_EQ(shown(), owned());
}
