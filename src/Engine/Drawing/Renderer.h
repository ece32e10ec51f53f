#pragma once

#include "Painter.h"
#include "Sorted.h"

namespace Engine {

/// Draws a scene object in the world.
class Renderer : public Sorted {
    DESCRIBED_CLASS(Renderer, Sorted);

public:
    ~Renderer() override;

    /// The material that it shares with others; null draws the plain picture.
    Material* SharedMaterial() const { return _material.Get(); }
    void SetSharedMaterial(Material* material);
    /// The renderer's own copy of the shared material, made on the first call. Null without a shared one.
    Material* OwnMaterial();

    /// Values that override the material's without copying it.
    ShaderValues& Values() { return _values; }

    /// Draws itself in the camera's pixels.
    virtual void Draw(Painter& painter, const Matrix4& worldToPixels) = 0;

protected:
    void OnEnable() override;
    void OnDisable() override;

    /// A draw item with the renderer's material and values.
    DrawItem ItemOf(const Mesh& shape, const Matrix4& toPixels) const;

private:
    Handle<Material> _material;
    Handle<Material> _ownMaterial;
    ShaderValues _values;
};

} // namespace Engine
