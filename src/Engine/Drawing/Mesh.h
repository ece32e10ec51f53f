#pragma once

#include "Engine/Math/Color.h"
#include "Engine/Math/Rect.h"
#include "Engine/Math/Vector3.h"

#include <cstdint>
#include <vector>

namespace Engine {

/// A corner of a triangle. Shaders get it in the object's own space, with its depth unchanged.
struct Vertex {
    Vector3 Position;
    /// As Color::ToBytes gives it.
    uint32_t Color = 0xFFFFFFFF;
    Vector2 Uv;
    /// For distance-field textures, the distance (0 to 1) at which the shape ends; 0 for pictures.
    float Edge = 0;
    /// Index into the item's textures.
    int Picture = 0;
};

/// Data that only custom shaders read.
struct VertexData {
    Vector2 Uv1;
    Vector2 Uv2;
    Vector2 Uv3;
    Vector3 Normal;
    Vector4 Tangent;
};

/// Triangles, as indexes of their vertices.
class Mesh {
public:
    std::vector<Vertex> Vertices;
    /// Empty, or as many as there are vertices.
    std::vector<VertexData> Data;
    std::vector<uint16_t> Triangles;

    bool IsEmpty() const { return Triangles.empty(); }
    /// Keeps the memory for reuse.
    void Clear();

    void Add(const Vertex& vertex) { Vertices.push_back(vertex); }
    void Add(const Vertex& vertex, const VertexData& data);
    void AddTriangle(int a, int b, int c);
    /// The corners are written in the order of a sprite's: top left, top right, bottom left, bottom right.
    void AddRect(const Rect& area, const Rect& uv, uint32_t color, float edge = 0, int picture = 0);

    /// The smallest rectangle around all vertices.
    Rect Bounds() const;
};

} // namespace Engine
