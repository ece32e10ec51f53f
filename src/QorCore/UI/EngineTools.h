#pragma once

#include "Engine/Drawing/Sprite.h"

#include <span>

namespace QorCore {

using Engine::Vector2;

/// The mesh of a sprite, for effects that build their own.
class SpriteData {
public:
    /// Each vertex has its place on the texture.
    SpriteData(std::span<const Vector2> vertices, std::span<const Vector2> uv, std::span<const uint16_t> triangles);

    /// In the sprite's units.
    std::vector<Vector2> Vertices;
    std::vector<Vector2> UV;
    std::vector<uint16_t> Triangles;

    // The place on the texture of any point: UVOffset + point * UVScale. Both are 0 for a shape without an area.
    Vector2 UVOffset;
    Vector2 UVScale;

    // The sides of the smallest outline without dents, each from the top to the bottom.
    const std::vector<Vector2>& ConvexHullLeft() const;
    const std::vector<Vector2>& ConvexHullRight() const;

private:
    void FindHull() const;

    mutable std::vector<Vector2> _convexHullLeft;
    mutable std::vector<Vector2> _convexHullRight;
};

class EngineTools {
public:
    /// The same object for every call with that sprite, kept until all are cleared.
    static const SpriteData& GetSpriteData(const Engine::Sprite& sprite);
    static void ClearSpriteData();
};

} // namespace QorCore
