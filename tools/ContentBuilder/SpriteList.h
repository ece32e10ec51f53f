#pragma once

#include <array>
#include <filesystem>
#include <map>
#include <string>
#include <vector>

namespace ContentBuilder {

/// One drawing or glyph of a sprite.
struct Layer {
    /// The drawing's file, or empty for a glyph.
    std::filesystem::path Drawing;
    char32_t Glyph = 0;
    /// Its upper left corner on the first layer, and its width; 0 is its own width.
    float Left = 0, Top = 0, Width = 0;
};

/// The description of a sprite in a list.
struct SpriteSource {
    std::string Name;
    std::vector<Layer> Layers;
    /// The parts that keep their size when the sprite is stretched: top, right, bottom, left.
    std::array<float, 4> Border {};
    /// As fractions of the size, from the lower left corner.
    std::array<float, 2> Pivot = {0.5f, 0.5f};
    /// The width, when it is not the drawing's own.
    float Size = 0;
    /// Pixels of one unit.
    float Resolution = 1;
    /// Units of the drawing that make one unit of the world.
    float Units = 100;
    /// Filled up to its edges, which meet those of its neighbours.
    bool IsTile = false;
    /// Has a texture of its own.
    bool IsAlone = false;
    /// How wide the rim of ink around glyphs is, as a fraction of their width.
    float Rim = 0.029f;
    /// Dark and nearly colourless, for things that are lost or not yet won.
    bool IsFaded = false;
    /// The colours that replace those of the drawings, each as "#8CD05F".
    std::map<std::string, std::string> Colors;
};

/// Reads a list of sprites:
///
///     # Sizes are units of the canvas.
///     all            resolution 1.5
///     button-*       border 62 48 56 48
///     boar           = 🐗  pivot 0.5 0
///     element-fire   = medal-fire + 🔥 17 15 61
///
/// A line names a drawing (or several) of the list's folder, or a new sprite and after "=" what it is made of: drawings
/// and glyphs, each with its left and top edge and width on the first. Options follow. The line "all" sets them for the
/// lines below it.
///
/// A list can be like another one, in other colours: "like grass E6BC74 ..." makes "desert/mound" of "grass/mound" in
/// "desert.sprites", unless a line above has made it. The colours take the places of those that the other list names
/// after "colors", in the drawings of the whole list.
std::vector<SpriteSource> ReadSpriteList(const std::filesystem::path& file);

} // namespace ContentBuilder
