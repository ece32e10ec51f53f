#pragma once

#include "GameLogic/Inbox/Mail.h"
#include "GameLogic/Profile/PlayerData.h"
#include "GameLogic/Pvp/PvpResult.h"

namespace Client {

// What a server would send: other players, duels and mails.

Support::List<Support::Ref<GameLogic::PlayerData>> SomePlayers(int count);
/// The oldest first. The player was attacked in all of them, or in every other one.
Support::List<Support::Ref<GameLogic::PvpResult>> SomeDuels(int count, bool areAllAttacks);
Support::List<Support::Ref<GameLogic::Mail>> SomeMails(int count);

} // namespace Client
