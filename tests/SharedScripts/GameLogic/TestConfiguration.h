#pragma once

#include "GameLogic/GameProgress.h"
#include "GameLogic/LogicConfiguration.h"

namespace GameLogic {

/// A small configuration in which everything exists: all features, every kind of tower, weapon, monster property and
/// product. It is read anew at every call, so a test may change it.
///
/// There are the elements Fire, Nature and Cold, each with a tower and a monster of every rarity: "t.Fire.Rare",
/// "m.Cold.Common". Decks hold four towers and three monsters. All features are unlocked at main level 3.
///
/// The text beside this file is written as the game's own configuration is.
Ref<LogicConfiguration> ReadTestConfiguration();

/// A copy as the server would have it: written and read.
Ref<GameProgress> CopyProgress(const GameProgress& progress);

} // namespace GameLogic
