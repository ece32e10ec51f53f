#pragma once

#include "Painter.h"

#include <filesystem>
#include <ostream>

namespace ContentBuilder {

/// Packs the sprites of one list into textures, writes these into the folder and each sprite's place into the table:
/// its name, texture and rectangle, its bleed and border (left, bottom, right, top), its pivot and its pixels per unit.
void WriteAtlas(const std::string& name, const std::vector<SpriteSource>& sprites,
    const std::vector<PaintedSprite>& painted, const std::filesystem::path& folder, std::ostream& table);

} // namespace ContentBuilder
