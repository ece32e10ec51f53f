#pragma once

#include "GameServer/Store/PlayerStore.h"

namespace GameServer {

/// 64 hexadecimal digits that nobody can guess.
std::string MakeSecret();

/// Never 0.
int MakeSeed();

/// The chance of a player behind a number. It is the same however often the player asks. Never 0.
int SeedOf(const Player& player, int number);

} // namespace GameServer
