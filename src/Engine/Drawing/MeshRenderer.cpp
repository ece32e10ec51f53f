/*
 * Draws its mesh through the painter, placed by its object's matrix.
 */
#include "MeshRenderer.h"

#include "Engine/Core/SceneObject.h"
#include "Engine/Data/Describe.h"

namespace Engine {

DESCRIBE_CLASS(MeshRenderer)
{
    describe.Field("size", &MeshRenderer::_size);
}

void MeshRenderer::OnRestored()
{
    // A size of 4 × 2 gives a rectangle from (-2, -1) to (2, 1).
    if (_mesh.IsEmpty())
        _mesh.AddRect({_size * -0.5f, _size}, {{}, Vector2::One}, 0xFFFFFFFF);
}

void MeshRenderer::Draw(Painter& painter, const Matrix4& worldToPixels)
{
    painter.Draw(ItemOf(_mesh, worldToPixels * Object().LocalToWorld()));
}

} // namespace Engine
