#pragma once

#include "GameServer/World.h"

namespace GameServer {

/// Letters to the players, some with a gift. Each takes one over into the inbox of his progress.
class Mails {
public:
    explicit Mails(World& world) : _world(world) { }

    /// One of those that lie ready, counted from 1.
    void Send(const BsonObjectId& player, int number);
    static int Count();

private:
    World& _world;
};

} // namespace GameServer
