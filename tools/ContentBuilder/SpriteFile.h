#pragma once

#include "Painter.h"

#include <filesystem>
#include <string>

namespace ContentBuilder {

/// Writes the sprite's picture as a file of its name: below "textures" when it has a texture of its own, and below
/// "sprites" when the game lays it beside others. Gives the sprite's line of the table: its name, that folder, its
/// rectangle on the picture, its bleed and border (left, bottom, right, top), its pivot and its pixels per unit.
std::string WriteSprite(const SpriteSource& sprite, const PaintedSprite& painted, const std::filesystem::path& folder);

} // namespace ContentBuilder
