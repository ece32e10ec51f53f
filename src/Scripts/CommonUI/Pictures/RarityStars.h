#pragma once

#include "Engine/Core/SceneObject.h"
#include "Generated/OneOfN/EntityConfigId.h"

namespace GameLogic {

class LogicConfiguration;

} // namespace GameLogic

namespace Client {

/// Shows as many of the stars as a thing of that rarity has, and none for what has no rarity. There may be no stars.
void ShowRarityStars(
    Engine::SceneObject* stars, const GameLogic::EntityConfigId& thing, const GameLogic::LogicConfiguration& rules);

} // namespace Client
