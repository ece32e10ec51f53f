/*
 * Connects particles to the renderer's life cycle: enabling registers the component for both
 * drawing and stepping, and Draw rebuilds the mesh from the particles' current state.
 */
#include "ParticleSystem.h"

#include "Engine/Data/Describe.h"

namespace Engine {

DESCRIBE_CLASS(ParticleSystem)
{
    DescribeParticles(describe);
}

void ParticleSystem::OnEnable()
{
    Renderer::OnEnable();
    Begin();
}

void ParticleSystem::OnDisable()
{
    Renderer::OnDisable();
    End();
}

void ParticleSystem::Draw(Painter& painter, const Matrix4& worldToPixels)
{
    if (!GetSprite())
        return;
    _shape.Clear();
    AddTo(_shape, 1);
    const Handle<Texture> texture = GetSprite()->GetTexture();
    // Particles that stay behind are already in world space, so applying the object's matrix to
    // them would move them twice.
    const Matrix4 toPixels = StayBehind() ? worldToPixels : worldToPixels * Object().LocalToWorld();
    DrawItem item = ItemOf(_shape, toPixels);
    item.Pictures = {&texture, 1};
    item.Sprite = GetSprite();
    painter.Draw(item);
}

} // namespace Engine
