#pragma once

#include "Engine/Core/World.h"

#include <string>
#include <vector>

namespace Client {

/// What players can't read well on the open screens, a line each: texts that are cut, run out of what they stand on or
/// into others, break inside a word, or are too small. The world draws a frame for it, in which no time passes.
std::vector<std::string> FindUnreadableTexts(Engine::World& world);

} // namespace Client
