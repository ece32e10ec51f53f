#pragma once

#include "GameServer/World.h"

namespace GameServer {

/// Mails to players, some with a gift. They arrive in the player's inbox as pending operations.
class Mails {
public:
    explicit Mails(World& world) : _world(world) { }

    /// Sends one of the prepared mails, counted from 1.
    void Send(const BsonObjectId& player, int number);
    static int Count();

private:
    World& _world;
};

} // namespace GameServer
