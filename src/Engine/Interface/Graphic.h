#pragma once

#include "Engine/Drawing/Material.h"
#include "Engine/Drawing/Mesh.h"
#include "Rectangle.h"

namespace Engine {

class Sprite;

/// Something visible on a canvas: triangles with a look, in the object's space. Derived classes provide them. An object
/// has at most one graphic; others go on objects below it.
class Graphic : public Component {
    DESCRIBED_CLASS(Graphic, Component);

public:
    /// The object's rectangle.
    Rectangle& GetRectangle() const;
    /// The nearest canvas above, or null.
    Canvas* GetCanvas() const;

    const Color& GetColor() const { return _color; }
    void SetColor(const Color& color);
    /// Null draws the picture in its own colours.
    Material* GetMaterial() const { return _material.Get(); }
    void SetMaterial(Material* material);

    /// Whether it blocks pointers. Their events go to its object or the nearest one above with a handler.
    bool IsPointerTarget() const { return _isPointerTarget; }
    void SetPointerTarget(bool isTarget) { _isPointerTarget = isTarget; }
    /// Whether masks above clip it.
    bool IsMaskable() const { return _isMaskable; }
    void SetMaskable(bool isMaskable) { _isMaskable = isMaskable; }

    /// The texture of the triangles; null is plain white.
    virtual Texture* MainTexture() { return nullptr; }
    /// The sprite that it shows, for code that reads the frame as data.
    virtual Sprite* GetSprite() const { return nullptr; }
    /// Called once after SetMaterialDirty. Changes to the material's values show without it.
    virtual Material* MaterialForRendering() { return GetMaterial(); }
    /// Whether a pointer at that pixel of the screen, which is inside the rectangle, hits it.
    virtual bool IsHit([[maybe_unused]] Vector2 screenPoint) const { return true; }

    // Marks parts that are rebuilt once before the next drawing. A change of size marks the vertices by itself.
    virtual void SetVerticesDirty() { _areVerticesDirty = true; }
    virtual void SetMaterialDirty() { _isMaterialDirty = true; }
    void SetAllDirty();

protected:
    void OnAttached() override;
    void OnDetached() override;
    void OnAnimated() override { SetAllDirty(); }

    /// Adds the triangles to an empty mesh. The shader gets them unchanged, even where they leave the rectangle.
    virtual void FillMesh(Mesh& mesh);

    /// The textures that the vertices' picture indexes refer to: the main texture, unless FillMesh sets others.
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
    /// The rectangle for which the mesh was built.
    Rect _filledArea;
    Mesh _mesh;
    std::vector<Handle<Texture>> _pictures;
    Handle<Material> _look;
};

} // namespace Engine
