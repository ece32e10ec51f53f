/*
 * Shows particles as the mesh of a graphic, which is marked for refilling after each step and
 * tinted with the graphic's colour.
 */
#include "CanvasParticles.h"

#include "Engine/Data/Describe.h"

namespace Engine {

DESCRIBE_CLASS(CanvasParticles)
{
    DescribeParticles(describe);
}

/// Particles must not block the buttons below them.
CanvasParticles::CanvasParticles()
{
    SetPointerTarget(false);
    _particleSize = {40, 40};
    _speed = {100, 100};
}

void CanvasParticles::Step(float seconds)
{
    Particles::Step(seconds);
    SetVerticesDirty();
}

void CanvasParticles::FillMesh(Mesh& mesh)
{
    const Sprite* sprite = GetSprite();
    if (!sprite)
        return;
    Pictures().assign(1, sprite->GetTexture());
    // Dividing by the sprite's width makes a particle's size its width.
    AddTo(mesh, 1 / sprite->Size().X);
    for (Vertex& vertex : mesh.Vertices) {
        vertex.Color = (Color::FromBytes(vertex.Color) * GetColor()).ToBytes();
        // The drawer applies the object's transform to the mesh, so these positions are first
        // brought into its space.
        if (StayBehind())
            vertex.Position = Object().ToLocal(vertex.Position);
    }
}

} // namespace Engine
