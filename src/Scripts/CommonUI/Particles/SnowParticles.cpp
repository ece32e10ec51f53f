#include "CommonUI/Particles/UiParticles.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "Engine/Math/Random.h"

namespace Client {

using Engine::PropertyId;
using Engine::Random;

/// Snow that falls through its rectangle without end. The pivot must be the left corner of the edge where it starts.
class SnowParticles final : public UiParticles {
    DESCRIBED_CLASS(SnowParticles, UiParticles);

protected:
    /// Starts with snow all over the rectangle.
    void OnEnable() override
    {
        _simulationTime = _particleLifeTime;
        SetAllDirty();
    }

    void OnFrame() override
    {
        const float height = GetRectangle().Size().Y;
        Values().SetFloat(PropertyId("_SimulationTime"), _simulationTime / _particleLifeTime);
        Values().SetFloat(PropertyId("_HorizontalOffset"), _horizontalOffset);
        Values().SetFloat(PropertyId("_TravelDistance"), _reverseDirection ? -height : height);
        _simulationTime += Engine::World::Current().Clock().UnscaledDeltaTime();
    }

    void FillMesh(Engine::Mesh& mesh) override
    {
        for (int i = 0; i < _numberOfParticles; ++i) {
            const float x = Random::Range(0.0f, GetRectangle().Size().X);
            const float y = Random::Range(0.0f, _spawnAreaHeight);
            AddParticle(mesh, {x, y}, float(_numberOfParticles - 1 - i) / float(_numberOfParticles));
        }
    }

private:
    int _numberOfParticles = 20;
    /// Seconds that a flake falls.
    float _particleLifeTime = 1;
    /// The flakes start up to that high above the pivot, along the whole width.
    float _spawnAreaHeight = 0;
    /// How far the wind carries them.
    float _horizontalOffset = 0;
    /// For flakes that rise.
    bool _reverseDirection = false;
    float _simulationTime = 0;
};

DESCRIBE_CLASS(SnowParticles)
{
    describe.Field("count", &SnowParticles::_numberOfParticles)
        .Field("lifetime", &SnowParticles::_particleLifeTime)
        .Field("startHeight", &SnowParticles::_spawnAreaHeight)
        .Field("wind", &SnowParticles::_horizontalOffset)
        .Field("rises", &SnowParticles::_reverseDirection);
}

} // namespace Client
