/*
 * Prepares the meshes of sprites for effects. The constructor finds the linear map from a point to
 * its place on the texture; the convex outline is built at the first call for either side.
 * GetSpriteData keeps the data by sprite id, and ClearSpriteData ends the references it gave.
 */
#include "QorCore/UI/EngineTools.h"

#include "Engine/Math/Approximately.h"

#include <tuple>
#include <unordered_map>

namespace QorCore {

namespace {

/// Whether going from a by b to c is straight on or a turn to the left.
bool IsInside(Vector2 a, Vector2 b, Vector2 c)
{
    // Equality drops points in the middle of a straight edge. Between (0, 0) and (0, 2), the point
    // (1, 1) gives 0 <= -2 and stays, while (-1, 1) gives 0 <= 2 and goes.
    return (a.X - c.X) * (b.Y - c.Y) <= (a.Y - c.Y) * (b.X - c.X);
}

/// One side of the outline, from points that are sorted by height.
template <typename Points> std::vector<Vector2> FindSide(const Points& points)
{
    std::vector<Vector2> side;
    for (const Vector2 point : points) {
        while (side.size() > 1 && IsInside(side[side.size() - 2], side.back(), point))
            side.pop_back();
        side.push_back(point);
    }
    return side;
}

} // namespace

SpriteData::SpriteData(
    std::span<const Vector2> vertices, std::span<const Vector2> uv, std::span<const uint16_t> triangles)
    : Vertices(vertices.begin(), vertices.end()),
      UV(uv.begin(), uv.end()),
      Triangles(triangles.begin(), triangles.end())
{
    for (size_t i = 1; i < Vertices.size(); ++i) {
        const Vector2 first = Vertices[0];
        const Vector2 other = Vertices[i];
        // Both coordinates must differ, since each is a divisor below. (1, 1) at (0.5, 0.5) and
        // (3, 5) at (1, 1) give the scale (0.25, 0.125) and the offset (0.25, 0.375).
        if (Engine::Approximately(first.X, other.X) || Engine::Approximately(first.Y, other.Y))
            continue;
        UVScale = (UV[i] - UV[0]) / (other - first);
        UVOffset = UV[0] - first * UVScale;
        return;
    }
}

const std::vector<Vector2>& SpriteData::ConvexHullLeft() const
{
    FindHull();
    return _convexHullLeft;
}

const std::vector<Vector2>& SpriteData::ConvexHullRight() const
{
    FindHull();
    return _convexHullRight;
}

void SpriteData::FindHull() const
{
    if (!_convexHullLeft.empty())
        return;
    std::vector<Vector2> points = Vertices;
    // Going up, FindSide keeps the right side; the same walk downwards keeps the left.
    std::ranges::sort(points, {}, [](Vector2 point) { return std::tuple(point.Y, point.X); });
    _convexHullRight = FindSide(points);
    std::ranges::reverse(_convexHullRight);
    std::ranges::reverse(points);
    _convexHullLeft = FindSide(points);
}

static std::unordered_map<int, SpriteData> SpriteGeometries;

void EngineTools::ClearSpriteData()
{
    SpriteGeometries.clear();
}

const SpriteData& EngineTools::GetSpriteData(const Engine::Sprite& sprite)
{
    return SpriteGeometries.try_emplace(sprite.Id(), sprite.Vertices(), sprite.Uvs(), Engine::Sprite::Triangles())
        .first->second;
}

} // namespace QorCore
