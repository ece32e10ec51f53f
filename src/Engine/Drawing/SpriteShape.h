#pragma once

#include "Sprite.h"

namespace Engine {

/// Stretches the whole sprite over the area.
void AddSprite(Mesh& mesh, const Sprite& sprite, const Rect& area, const Color& color);

/// Stretches the sprite but for its border: corners keep their size, edges stretch along themselves, and the middle
/// stretches both ways. Each pixel of the border is that many units wide, or less when the area is too small.
void AddSlicedSprite(Mesh& mesh, const Sprite& sprite, const Rect& area, const Color& color, float unitsPerPixel);

/// Repeats the sprite from the lower left corner; one pixel is that many units.
void AddTiledSprite(Mesh& mesh, const Sprite& sprite, const Rect& area, const Color& color, float unitsPerPixel);

/// Clips the mesh's triangles to the area.
void CutMesh(Mesh& mesh, const Rect& area);

} // namespace Engine
