#pragma once

#include "Sprite.h"

namespace Engine {

/// Draws the whole sprite into the area, stretched.
void AddSprite(Mesh& mesh, const Sprite& sprite, const Rect& area, const Color& color);

/// Draws the sprite so that its border keeps its size: the corners as they are, the edges stretched along themselves
/// and the middle both ways. The border is that many units wide for each pixel; it shrinks when the area is too small.
void AddSlicedSprite(Mesh& mesh, const Sprite& sprite, const Rect& area, const Color& color, float unitsPerPixel);

/// Repeats the sprite from the lower left corner; one pixel is that many units.
void AddTiledSprite(Mesh& mesh, const Sprite& sprite, const Rect& area, const Color& color, float unitsPerPixel);

/// Cuts everything in the mesh off at the edges of the area.
void CutMesh(Mesh& mesh, const Rect& area);

} // namespace Engine
