#pragma once

#include "GameLogic/Profile/PlayerData.h"

namespace GameServer {

using namespace GameLogic;

/// The names of the invented players.
const List<std::string>& InventedNames();

/// The id of the invented player with that index, the same on every server.
BsonObjectId InventedId(int index);

} // namespace GameServer
