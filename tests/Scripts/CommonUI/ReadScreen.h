#pragma once

#include "Engine/Core/SceneObject.h"

namespace Client {

/// What a player reads there, in the order of the tree: texts, [pictures], with "x3" when they repeat, and the face
/// of each button, whose colour says what it is for. Plain surfaces, shadows and lights are left out. Things that
/// belong together stand on one line as long as it is not too long.
std::string ReadScreen(const Engine::SceneObject& part);

} // namespace Client
