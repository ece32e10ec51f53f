#pragma once

#include "Painter.h"
#include "Sorted.h"

namespace Engine {

/// What is seen of a scene object in the world.
class Renderer : public Sorted {
    DESCRIBED_CLASS(Renderer, Sorted);

public:
    ~Renderer() override;

    /// What everything with this look shares; null is the plain picture.
    Material* SharedMaterial() const { return _material.Get(); }
    void SetSharedMaterial(Material* material);
    /// The renderer's own copy, made at the first call. Null without a shared one.
    Material* OwnMaterial();

    /// Values of its own that stand above the material's and copy nothing.
    ShaderValues& Values() { return _values; }

    /// Draws itself with the painter, in the pixels of the camera that looks.
    virtual void Draw(Painter& painter, const Matrix4& worldToPixels) = 0;

protected:
    void OnEnable() override;
    void OnDisable() override;

    /// An item with the renderer's material and values.
    DrawItem ItemOf(const Mesh& shape, const Matrix4& toPixels) const;

private:
    Handle<Material> _material;
    Handle<Material> _ownMaterial;
    ShaderValues _values;
};

} // namespace Engine
