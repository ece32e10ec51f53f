/*
 * Follows one horde from the first fight to its loot. The player founds an alliance, fights once,
 * and the server then lets the other members finish the horde. AwaitResult bridges the time until
 * the server has closed it; only then does going home bring up the result.
 */
#include "Game/Alliance/AllianceActivity.h"
#include "Game/Alliance/AllianceManager.h"
#include "Game/Battle/BattleActivity.h"
#include "Game/Battle/HordeBattleResultDialog.h"
#include "Game/BattleInformation/BattleInformationActivity.h"
#include "Game/Home/HomeActivity.h"
#include "Game/Horde/HordeActivity.h"
#include "Game/Horde/HordeResultDialog.h"
#include "Scripts/Game/Alliance/SampleAlliance.h"
#include "Walk.h"

using namespace Client;

/// The server ends a horde by its own clock.
static Engine::Routine AwaitResult()
{
    auto& alliances = *Engine::World::Current().Scenes().Find<AllianceManager>();
    // Looks once a frame, leaving the game running in between, since the change arrives from the
    // server.
    while (!alliances.HordeHandler().WaitingForNextHorde())
        co_yield Engine::NextFrame();
}

WALK(Horde, IsFoughtForItsLoot, "--seasoned", "1", "--invented", "1")
{
    Reach<HomeActivity>();
    // Founds the alliance through its manager, which skips the form that the alliance walks cover.
    Do([] {
        Engine::World::Current().Scenes().Find<AllianceManager>()->CreateAlliance(
            *SampleAlliance::Own(), nullptr, nullptr);
    });
    Game->Touch("Menu.Alliance");
    Reach<AllianceActivity>();
    Game->Touch("Alliance.Horde");
    Reach<HordeActivity>();
    TellServer("join");
    TellServer("hunt 30");
    SavePicture("Hunted");
    Game->Touch("Horde.Fight");
    Reach<BattleInformationActivity>();
    Game->Touch("BattleInformation.Play");
    Reach<BattleActivity>();
    Fight();
    Reach<HordeBattleResultDialog>();
    Game->Touch("HordeBattleResult.Return");
    Reach<AllianceActivity>();
    // The other members kill the rest.
    TellServer("hunt 1000");
    Do(AwaitResult());
    // The result dialog appears on the way home, so it is awaited before HomeActivity.
    Game->Touch("Menu.Home");
    Reach<HordeResultDialog>();
    SavePicture("Loot");
    Game->Touch("Horde.Continue");
    Reach<HomeActivity>();
}
