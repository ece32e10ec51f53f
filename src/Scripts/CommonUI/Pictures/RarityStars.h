#pragma once

#include "Engine/Core/SceneObject.h"
#include "Generated/OneOfN/EntityConfigId.h"

namespace GameLogic {

class LogicConfiguration;

} // namespace GameLogic

namespace Client {

/// Shows as many stars as the entity's rarity has, and none for an entity without a rarity. The stars may be null.
void ShowRarityStars(
    Engine::SceneObject* stars, const GameLogic::EntityConfigId& thing, const GameLogic::LogicConfiguration& rules);

} // namespace Client
