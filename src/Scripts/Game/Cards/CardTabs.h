#pragma once

#include "CommonUI/Buttons/Tabs.h"

namespace GameLogic {

class GameProgress;

} // namespace GameLogic

namespace Client {

/// For the player's towers and monsters. Monsters are of use in duels only: until then their tab says when it opens.
void SetupCardTabs(Tabs& tabs, const GameLogic::GameProgress& progress);

} // namespace Client
