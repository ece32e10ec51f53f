#pragma once

#include "GameLogic/GameProgress.h"

namespace GameLogic {

/// The progress of a player who has played for long: hundreds of cards, mails and purchases.
Ref<GameProgress> MakeVeteranPlayer();

} // namespace GameLogic
