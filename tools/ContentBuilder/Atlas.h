#pragma once

#include "Painter.h"

#include <filesystem>

namespace ContentBuilder {

/// Packs the sprites of one list into textures and writes these and a table beside them, "<name>.sprites": one line a
/// sprite with its place.
void WriteAtlas(const std::string& name, const std::vector<SpriteSource>& sprites,
    const std::vector<PaintedSprite>& painted, const std::filesystem::path& folder);

} // namespace ContentBuilder
