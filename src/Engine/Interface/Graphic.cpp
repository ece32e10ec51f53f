/*
 * Holds what graphics have in common: registration in the rectangle, dirty flags and the cached
 * mesh, pictures and material. Setters only mark; CanvasDrawer later calls Rebuild, which
 * refreshes the marked parts once, however many changes came before. Derived classes supply the
 * triangles through FillMesh.
 */
#include "Graphic.h"

#include "Engine/Core/Log.h"
#include "Engine/Data/Describe.h"

namespace Engine {

DESCRIBE_CLASS(Graphic)
{
    describe.Field("color", &Graphic::_color)
        .Field("material", &Graphic::_material)
        .Field("pointerTarget", &Graphic::_isPointerTarget)
        .Field("maskable", &Graphic::_isMaskable)
        .Requires<Rectangle>();
}

Rectangle& Graphic::GetRectangle() const
{
    Rectangle* rectangle = Rectangle::Of(Object());
    if (!rectangle)
        Support::ThrowNullReference();
    return *rectangle;
}

Canvas* Graphic::GetCanvas() const
{
    // Starts at the graphic's own rectangle, so a canvas on the same object counts.
    for (Rectangle* above = &GetRectangle(); above; above = above->Outer()) {
        if (above->Found().Canvas)
            return above->Found().Canvas;
    }
    return nullptr;
}

void Graphic::SetColor(const Color& color)
{
    if (color == _color)
        return;
    _color = color;
    SetVerticesDirty();
}

void Graphic::SetMaterial(Material* material)
{
    if (material == _material.Get())
        return;
    _material = material;
    SetMaterialDirty();
}

void Graphic::SetAllDirty()
{
    SetVerticesDirty();
    SetMaterialDirty();
}

void Graphic::OnAttached()
{
    Graphic*& place = GetRectangle().Found().Graphic;
    if (place)
        Log::Error("An object has one graphic; this one belongs on an object below it", this);
    else
        place = this;
}

void Graphic::OnDetached()
{
    Graphic*& place = GetRectangle().Found().Graphic;
    // A surplus graphic was never registered, and its removal must not unregister the one that
    // was.
    if (place == this)
        place = nullptr;
}

void Graphic::FillMesh(Mesh& mesh)
{
    mesh.AddRect(GetRectangle().Area(), {{0, 0}, {1, 1}}, _color.ToBytes());
}

// The material part comes first because it resets the pictures to the main texture, which FillMesh
// may then replace.
void Graphic::Rebuild()
{
    // Cleared first, so that a callback can mark it again.
    if (std::exchange(_isMaterialDirty, false)) {
        _look = MaterialForRendering();
        _pictures.assign(1, MainTexture());
    }
    const Rect& area = GetRectangle().Area();
    // The exchange stands on the left so that it runs even when the area differs too; otherwise
    // the flag would stay set and cause a second filling.
    if (std::exchange(_areVerticesDirty, false) || area != _filledArea) {
        _filledArea = area;
        _mesh.Clear();
        FillMesh(_mesh);
    }
}

} // namespace Engine
