#pragma once

#include "Engine/Drawing/Material.h"
#include "Engine/Drawing/Mesh.h"
#include "Rectangle.h"

namespace Engine {

class Sprite;

/// What is seen on a canvas: triangles with a look, in the space of their object. Derived classes say which ones. An
/// object has at most one graphic; further ones go on objects below it.
class Graphic : public Component {
    DESCRIBED_CLASS(Graphic, Component);

public:
    /// That of its object.
    Rectangle& GetRectangle() const;
    /// The nearest canvas above, or null.
    Canvas* GetCanvas() const;

    const Color& GetColor() const { return _color; }
    void SetColor(const Color& color);
    /// Null is the picture in its colours.
    Material* GetMaterial() const { return _material.Get(); }
    void SetMaterial(Material* material);

    /// Whether it stops pointers, which then reach its object or the nearest one above that handles them.
    bool IsPointerTarget() const { return _isPointerTarget; }
    void SetPointerTarget(bool isTarget) { _isPointerTarget = isTarget; }
    /// Whether masks above clip it.
    bool IsMaskable() const { return _isMaskable; }
    void SetMaskable(bool isMaskable) { _isMaskable = isMaskable; }

    /// What the triangles take their pixels from; null is plain white.
    virtual Texture* MainTexture() { return nullptr; }
    /// The sprite that it shows, for whoever reads the picture as data.
    virtual Sprite* GetSprite() const { return nullptr; }
    /// Asked once after the material was marked. Changes to its values show without a mark.
    virtual Material* MaterialForRendering() { return GetMaterial(); }
    /// Whether a pointer at that pixel of the screen, inside the rectangle, hits it.
    virtual bool IsHit([[maybe_unused]] Vector2 screenPoint) const { return true; }

    // Marks what is made anew once, before the next drawing. A new size marks the vertices by itself.
    virtual void SetVerticesDirty() { _areVerticesDirty = true; }
    virtual void SetMaterialDirty() { _isMaterialDirty = true; }
    void SetAllDirty();

protected:
    void OnAttached() override;
    void OnDetached() override;
    void OnAnimated() override { SetAllDirty(); }

    /// Adds the triangles to an empty mesh. They reach the shader as they are, also where they leave the rectangle.
    virtual void FillMesh(Mesh& mesh);

    /// What the vertices' picture numbers mean; the main texture unless FillMesh says otherwise.
    std::vector<Handle<Texture>>& Pictures() { return _pictures; }

private:
    friend class CanvasDrawer;

    bool IsDirty() const { return _areVerticesDirty || _isMaterialDirty || GetRectangle().Area() != _filledArea; }
    void Rebuild();

    Color _color = Color::White;
    Handle<Material> _material;
    bool _isPointerTarget = true;
    bool _isMaskable = true;

    bool _areVerticesDirty = true;
    bool _isMaterialDirty = true;
    /// What the mesh was made for.
    Rect _filledArea;
    Mesh _mesh;
    std::vector<Handle<Texture>> _pictures;
    Handle<Material> _look;
};

} // namespace Engine
