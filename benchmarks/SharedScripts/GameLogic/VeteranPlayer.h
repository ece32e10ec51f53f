#pragma once

#include "GameLogic/GameProgress.h"

namespace GameLogic {

/// The progress of a player with hundreds of cards, mails and purchases.
Ref<GameProgress> MakeVeteranPlayer();

} // namespace GameLogic
