#pragma once

#include "Renderer.h"

namespace Engine {

/// Triangles made at run time, in the world. Without a mesh it shows its material on a plain rectangle.
class MeshRenderer final : public Renderer {
    DESCRIBED_CLASS(MeshRenderer, Renderer);

public:
    const Mesh& GetMesh() const { return _mesh; }
    void SetMesh(Mesh mesh) { _mesh = std::move(mesh); }

    void Draw(Painter& painter, const Matrix4& worldToPixels) override;

private:
    void OnRestored() override;

    /// The rectangle's size, around the object.
    Vector2 _size;
    Mesh _mesh;
};

} // namespace Engine
