/*
 * Fills the vertex and index lists of a mesh and measures them. Indexes count from the mesh's own
 * first vertex and have 16 bits, so corners must lie between 0 and 65535.
 */
#include "Mesh.h"

namespace Engine {

void Mesh::Clear()
{
    Vertices.clear();
    Data.clear();
    Triangles.clear();
}

void Mesh::Add(const Vertex& vertex, const VertexData& data)
{
    Vertices.push_back(vertex);
    // Vertices added earlier without data get blank entries first: after four of them, the fifth
    // vertex's data lands at index 4.
    Data.resize(Vertices.size() - 1);
    Data.push_back(data);
}

void Mesh::AddTriangle(int a, int b, int c)
{
    for (const int corner : {a, b, c})
        Triangles.push_back(uint16_t(corner));
}

void Mesh::AddRect(const Rect& area, const Rect& uv, uint32_t color, float edge, int picture)
{
    const int first = int(Vertices.size());
    const Vector2 min = area.Min, max = area.Max(), uvMin = uv.Min, uvMax = uv.Max();
    Vertices.push_back({{min.X, max.Y}, color, {uvMin.X, uvMax.Y}, edge, picture});
    Vertices.push_back({{max.X, max.Y}, color, {uvMax.X, uvMax.Y}, edge, picture});
    Vertices.push_back({{min.X, min.Y}, color, {uvMin.X, uvMin.Y}, edge, picture});
    Vertices.push_back({{max.X, min.Y}, color, {uvMax.X, uvMin.Y}, edge, picture});
    // The two triangles share the edge from the top right to the bottom left corner.
    AddTriangle(first, first + 1, first + 2);
    AddTriangle(first + 2, first + 1, first + 3);
}

Rect Mesh::Bounds() const
{
    if (Vertices.empty())
        return {};
    Vector2 min = Vertices[0].Position.XY(), max = min;
    // Vertices that no triangle uses count as well.
    for (const Vertex& vertex : Vertices) {
        min = {std::min(min.X, vertex.Position.X), std::min(min.Y, vertex.Position.Y)};
        max = {std::max(max.X, vertex.Position.X), std::max(max.Y, vertex.Position.Y)};
    }
    return Rect::Between(min, max);
}

} // namespace Engine
