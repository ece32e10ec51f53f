#pragma once

#include "GameLogic/Profile/PlayerData.h"

namespace GameServer {

using namespace GameLogic;

/// The names of those who play on this server without being there.
const List<std::string>& InventedNames();

/// The id of the one with that name. It is the same on each server.
BsonObjectId InventedId(int index);

} // namespace GameServer
