#pragma once

#include "Painter.h"

#include <filesystem>
#include <string>

namespace ContentBuilder {

/// Writes the sprite's picture to a file of its name: below "textures" when it has its own texture, and below "sprites"
/// when it shares one. Returns the sprite's line of the table: its name, that folder, its rectangle on the picture, its
/// bleed and border (left, bottom, right, top), its pivot and its pixels per unit.
std::string WriteSprite(const SpriteSource& sprite, const PaintedSprite& painted, const std::filesystem::path& folder);

} // namespace ContentBuilder
