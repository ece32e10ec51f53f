/*
 * Registers renderers with the scene drawer while they are enabled and chooses the material for
 * their draw items. A renderer's own copy takes precedence over the shared material until a new
 * shared one is set.
 */
#include "Renderer.h"

#include "Engine/Core/SceneObject.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "SceneDrawer.h"

namespace Engine {

DESCRIBE_CLASS(Renderer)
{
    describe.Field("material", &Renderer::_material);
}

Renderer::~Renderer()
{
    if (_ownMaterial)
        Destroy(_ownMaterial.Get());
}

void Renderer::OnEnable()
{
    World::Current().Part<SceneDrawer>().Add(*this);
}

void Renderer::OnDisable()
{
    World::Current().Part<SceneDrawer>().Remove(*this);
}

void Renderer::SetSharedMaterial(Material* material)
{
    _material = material;
    // This ends the life of the copy that OwnMaterial returned, so callers must ask for it again.
    Destroy(std::exchange(_ownMaterial, nullptr).Get());
}

Material* Renderer::OwnMaterial()
{
    if (!_ownMaterial && _material)
        _ownMaterial = &Copy(*_material);
    return _ownMaterial.Get();
}

DrawItem Renderer::ItemOf(const Mesh& shape, const Matrix4& toPixels) const
{
    // The item points to this renderer's values, so it must not outlive the renderer.
    return {
        .Shape = shape,
        .ToPixels = toPixels,
        .Look = _ownMaterial ? _ownMaterial.Get() : _material.Get(),
        .Values = _values.IsEmpty() ? nullptr : &_values,
        .Source = this,
    };
}

} // namespace Engine
