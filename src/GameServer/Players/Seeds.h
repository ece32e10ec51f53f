#pragma once

#include "GameServer/Store/PlayerStore.h"

namespace GameServer {

/// 64 random hexadecimal digits.
std::string MakeSecret();

/// Never 0.
int MakeSeed();

/// A seed for the player, derived from their secret and the number: the same for each request. Never 0.
int SeedOf(const Player& player, int number);

} // namespace GameServer
