#pragma once

#include "GameServer/Store/PlayerStore.h"

namespace GameServer {

/// 64 hexadecimal digits that nobody can guess.
std::string MakeSecret();

/// Never 0.
int MakeSeed();

/// The chance of one version of a player. It is the same however often the player asks. Never 0.
int SeedOf(const Player& player, int version);

} // namespace GameServer
