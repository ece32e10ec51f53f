#pragma once

#include "GameServer/Accounts.h"
#include "GameServer/EventLog.h"
#include "GameServer/Referee.h"
#include "GameServer/TestSwitches.h"

namespace GameServer {

/// Everything that answers players.
struct Game {
    Game(const std::filesystem::path& folder, Ref<ClientConfigAndId> configuration)
        : Database(folder / "players.db"),
          World(Database, std::move(configuration)),
          Accounts(World, Switches),
          Duels(World, Database, Switches),
          Referee(World, Accounts, Duels, Switches),
          Events(folder / "events.log")
    {
    }

    TestSwitches Switches;
    GameServer::Database Database;
    GameServer::World World;
    GameServer::Accounts Accounts;
    GameServer::Duels Duels;
    GameServer::Referee Referee;
    EventLog Events;
};

} // namespace GameServer
