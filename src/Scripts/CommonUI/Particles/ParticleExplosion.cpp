/*
 * Builds one mesh with a whole burst of particles and leaves their motion to a shader. On
 * enabling, Init prepares the material, RefreshParticles rolls the random values into the
 * vertices, and the base animation starts last. From then on ShowFrame passes just the phase and
 * the opacity, so the mesh is not touched while the particles fly. Material and mesh meet in the
 * FreeMesh on the same object.
 */
#include "CommonUI/Particles/ParticleExplosion.h"

#include "CommonUI/Styles/GradientDefinitions.h"
#include "Engine/Data/Describe.h"
#include "Engine/Interface/Image.h"
#include "Engine/Math/Random.h"
#include "QorCore/UI/EngineTools.h"

namespace Client {

using Engine::DegreesToRadians;
using Engine::PropertyId;
using Engine::Random;
using Engine::Vector2;

DESCRIBE_CLASS(ParticleExplosion)
{
    describe.Field("sprite", &ParticleExplosion::_particleSprite)
        .Field("gradient", &ParticleExplosion::_gradient)
        .Field("opacity", &ParticleExplosion::_opacity)
        .Field("count", &ParticleExplosion::_particleCount)
        .Field("particleSize", &ParticleExplosion::_particleSize)
        .Field("area", &ParticleExplosion::_startArea)
        .Field("spread", &ParticleExplosion::_spreadAngle)
        .Field("distance", &ParticleExplosion::_travelDistance)
        .Field("distanceVariation", &ParticleExplosion::_travelDistanceJitterRatio)
        .Field("firstOffset", &ParticleExplosion::_particleTimeOffsetMin)
        .Field("lastOffset", &ParticleExplosion::_particleTimeOffsetMax)
        .Field("slowDown", &ParticleExplosion::_slowDownStartPhase)
        .Field("finalSpeed", &ParticleExplosion::_finalSpeedRatio)
        .Field("fadeOut", &ParticleExplosion::_fadeoutStartPhase)
        .Field("initialScale", &ParticleExplosion::_initialScale)
        .Field("finalScale", &ParticleExplosion::_finalScale)
        .Field("sway", &ParticleExplosion::_initialFinalWiggleAmplitude)
        .Field("swaySpeed", &ParticleExplosion::_wiggleSpeed)
        .Requires<Engine::FreeMesh>();
}

void ParticleExplosion::OnEnable()
{
    // The material must exist before the base class starts, since ShowFrame uses it without a
    // check.
    Init();
    RefreshParticles();
    UiAnimation::OnEnable();
}

void ParticleExplosion::OnDisable()
{
    // Only the mesh goes; the material is kept, and the next OnEnable rolls new particles.
    Object().Require<Engine::FreeMesh>().Clear();
}

void ParticleExplosion::OnDestroy()
{
    Destroy(_material.Get());
}

void ParticleExplosion::Init()
{
    if (!_material)
        _material = Engine::Material::Create(Engine::Shader::Find("ParticleExplosion"));
    if (_particleSprite)
        _material->SetMainTexture(_particleSprite->GetTexture());
    GradientDefinitions::UpdateTintedMaterial(_gradient, *_material);
    Engine::ShaderValues& values = _material->Values();
    values.SetVector(
        PropertyId("_Travel"), {_travelDistance, _slowDownStartPhase, _finalSpeedRatio, _fadeoutStartPhase});
    values.SetVector(
        PropertyId("_InitialFinalScale"), {_initialScale.X, _initialScale.Y, _finalScale.X, _finalScale.Y});
    values.SetVector(PropertyId("_WiggleParameters"),
        {_initialFinalWiggleAmplitude.X, _initialFinalWiggleAmplitude.Y, _wiggleSpeed});
    Object().Require<Engine::FreeMesh>().SetMaterial(_material.Get());
    // The material outlives a disabling, so the phase goes back to 0 here lest the end of the last
    // run shows.
    ShowFrame(0);
}

void ParticleExplosion::RefreshParticles()
{
    Engine::Mesh mesh;
    // Without a sprite the loop adds nothing, and the empty mesh still replaces the old one.
    for (int i = 0; _particleSprite && i < _particleCount; ++i) {
        const QorCore::SpriteData& picture = QorCore::EngineTools::GetSpriteData(*_particleSprite);
        // Relative to a half height of 1: a sprite of 64 by 32 gives 2, so with a particle size of
        // 10 the quad is 40 wide and 20 high.
        const float width = _particleSprite->Size().X / _particleSprite->Size().Y;
        const float x = _startArea.X * Random::Range(-0.5f, 0.5f);
        const float y = _startArea.Y * Random::Range(-0.5f, 0.5f);
        const float timeOffset = Random::Range(_particleTimeOffsetMin, _particleTimeOffsetMax);
        const float angle = _spreadAngle * Random::Range(-0.5f, 0.5f);
        // A factor on the travel distance: a ratio of 0.3 gives 0.7 to 1.3.
        const float distance = 1 + _travelDistanceJitterRatio * Random::Range(-1.0f, 1.0f);

        // An angle of 0 points straight up, and 90 gives (-1, 0), to the left. A spread of 90 thus
        // yields angles from -45 to 45.
        const Vector2 direction {-std::sin(angle * DegreesToRadians), std::cos(angle * DegreesToRadians)};
        const auto turn = Engine::Quaternion::AroundZ(angle);
        const Vector2 corners[] = {{-width, 1}, {width, 1}, {-width, -1}, {width, -1}};
        const auto first = int(mesh.Vertices.size());
        for (size_t corner = 0; corner < std::size(corners); ++corner) {
            const Vector2 place = (turn * Engine::Vector3(corners[corner])).XY() * _particleSize;
            // All four vertices share the particle's start. The time offset travels as Z, and the
            // corner's own offset and the distance factor travel in the normal, so the shader can
            // move and scale each particle by itself.
            mesh.Add({.Position = {x, y, timeOffset}, .Uv = picture.UV.at(corner)},
                {.Uv1 = direction, .Normal = {place.X, place.Y, distance}});
        }
        // The sprite's triangles count its corners from 0, so they are shifted by the vertices
        // already there, 4 for the second particle.
        for (size_t corner = 0; corner < picture.Triangles.size(); corner += 3) {
            mesh.AddTriangle(first + picture.Triangles[corner], first + picture.Triangles[corner + 1],
                first + picture.Triangles[corner + 2]);
        }
    }
    Object().Require<Engine::FreeMesh>().SetMesh(std::move(mesh));
}

void ParticleExplosion::ShowFrame(float phase)
{
    _material->Values().SetFloat(PropertyId("_SimulationTime"), phase);
    auto& graphic = Object().Require<Engine::FreeMesh>();
    // Only the alpha is replaced, so a tint on the graphic stays.
    graphic.SetColor(graphic.GetColor().WithAlpha(_opacity));
}

} // namespace Client
