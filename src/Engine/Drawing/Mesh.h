#pragma once

#include "Engine/Math/Color.h"
#include "Engine/Math/Rect.h"
#include "Engine/Math/Vector3.h"

#include <cstdint>
#include <vector>

namespace Engine {

/// A corner of a triangle. Shaders see it in the space of what is drawn, its depth untouched.
struct Vertex {
    Vector3 Position;
    /// As Color::ToBytes gives it.
    uint32_t Color = 0xFFFFFFFF;
    Vector2 Uv;
    /// For shapes that their texture stores as distances, the distance (0 to 1) at which they end; 0 for pictures.
    float Edge = 0;
    /// Which of the textures of what is drawn.
    int Picture = 0;
};

/// What only shaders of one's own read.
struct VertexData {
    Vector2 Uv1;
    Vector2 Uv2;
    Vector2 Uv3;
    Vector3 Normal;
    Vector4 Tangent;
};

/// Triangles by the numbers of their corners.
class Mesh {
public:
    std::vector<Vertex> Vertices;
    /// Empty, or as many as there are vertices.
    std::vector<VertexData> Data;
    std::vector<uint16_t> Triangles;

    bool IsEmpty() const { return Triangles.empty(); }
    /// Keeps the memory for the next filling.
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
