#pragma once

#include "Engine/Core/World.h"

#include <string>
#include <vector>

namespace Client {

/// Lists texts on the open screens that are hard to read, a line each: cut, beyond their surface, over others, broken
/// inside a word, or too small. It draws a frame in which no time passes.
std::vector<std::string> FindUnreadableTexts(Engine::World& world);

} // namespace Client
