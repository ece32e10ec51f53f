/*
 * Supplies what particle graphics share: the sprite's texture, a material of their own and the
 * quads. A subclass calls AddParticle while it fills its mesh, then steers the shader through
 * Values, which makes the material copy on first use.
 */
#include "CommonUI/Particles/UiParticles.h"

#include "Engine/Data/Describe.h"
#include "Engine/Math/Random.h"
#include "QorCore/UI/EngineTools.h"

namespace Client {

using Engine::Random;

DESCRIBE_CLASS(UiParticles)
{
    describe.Field("sprite", &UiParticles::_sprite)
        .Field("particleSize", &UiParticles::_particleMinMaxScale)
        .Field("pathVariation", &UiParticles::_pathVariation);
}

/// They fly over buttons, which must stay clickable.
UiParticles::UiParticles()
{
    SetPointerTarget(false);
}

void UiParticles::SetParticleSprite(Engine::Sprite* sprite)
{
    _sprite = sprite;
    SetAllDirty();
}

Engine::Texture* UiParticles::MainTexture()
{
    return _sprite ? _sprite->GetTexture() : nullptr;
}

Engine::Material* UiParticles::MaterialForRendering()
{
    // Copied once, so that values set for these particles do not reach other graphics with the
    // same material.
    if (!_materialForRendering)
        _materialForRendering = Copy(*GetMaterial());
    return _materialForRendering.Get();
}

void UiParticles::OnDestroy()
{
    Destroy(_materialForRendering.Get());
}

void UiParticles::AddParticle(Engine::Mesh& mesh, Engine::Vector2 start, float delay) const
{
    const QorCore::SpriteData& picture = QorCore::EngineTools::GetSpriteData(*_sprite);
    const float halfHeight = Random::Range(_particleMinMaxScale.X, _particleMinMaxScale.Y);
    // Keeps the sprite's proportions: 64 by 32 with a half height of 5 gives a half width of 10.
    const float halfWidth = halfHeight * _sprite->Size().X / _sprite->Size().Y;
    const float variation = Random::Range(-_pathVariation, _pathVariation);
    const Engine::Vector2 corners[]
        = {{-halfWidth, halfHeight}, {halfWidth, halfHeight}, {-halfWidth, -halfHeight}, {halfWidth, -halfHeight}};
    const auto first = int(mesh.Vertices.size());
    for (size_t i = 0; i < std::size(corners); ++i) {
        // All four vertices lie at the start point; the shader gets the corner offset in Uv1, the
        // delay as Z and the path variation as the tangent's last component.
        mesh.Add({.Position = {start.X, start.Y, delay}, .Color = GetColor().ToBytes(), .Uv = picture.UV.at(i)},
            {.Uv1 = corners[i], .Tangent = {0, 0, 0, variation}});
    }
    for (size_t i = 0; i < picture.Triangles.size(); i += 3) {
        mesh.AddTriangle(
            first + picture.Triangles[i], first + picture.Triangles[i + 1], first + picture.Triangles[i + 2]);
    }
}

} // namespace Client
