#pragma once

#include "Engine/Core/SceneObject.h"

namespace Client {

/// What a player reads there, in the order of the tree: texts, [pictures], with "x3" when they repeat, and the picture
/// behind each button, whose colour shows its purpose. Plain surfaces, shadows and lights are left out. What belongs
/// together stands on one line unless that becomes too long.
std::string ReadScreen(const Engine::SceneObject& part);

} // namespace Client
