/*
 * Owns the parts of the server and connects them by references passed to their constructors.
 * Members are built in the order of their declaration, whatever the order of the initialiser list,
 * and destroyed in reverse. A part must therefore stand below those whose constructors it relies
 * on.
 */
#pragma once

#include "GameServer/Players/Accounts.h"
#include "GameServer/Players/EventLog.h"
#include "GameServer/Players/Referee.h"
#include "GameServer/Social/InventedPlayers.h"
#include "GameServer/TestSwitches.h"

namespace GameServer {

/// Everything that answers players, in the order in which it is built.
struct Game {
    Game(const std::filesystem::path& folder, Ref<ClientConfigAndId> configuration)
        : Database(folder / "players.db"),
          World(Database, std::move(configuration)),
          Accounts(World, Database, Switches),
          Duels(World, Database, Switches),
          Hordes(World, Database),
          Alliances(World, Database, Hordes),
          Mails(World),
          Invented(World, Alliances, Hordes, Duels, Mails, Switches),
          Referee(World, Accounts, Duels, Hordes, Alliances, Switches),
          Events(folder / "events.log")
    {
    }

    // Stands first although the initialiser list omits it, since Accounts, Duels and others
    // receive a reference to it.
    TestSwitches Switches;
    // The type is qualified because the member has the same name and would hide it inside the
    // struct.
    GameServer::Database Database;
    GameServer::World World;
    GameServer::Accounts Accounts;
    GameServer::Duels Duels;
    GameServer::Hordes Hordes;
    GameServer::Alliances Alliances;
    GameServer::Mails Mails;
    InventedPlayers Invented;
    GameServer::Referee Referee;
    EventLog Events;
};

} // namespace GameServer
