/*
 * Moves the texture of a material from cell to cell of a grid as time passes. On waking, the
 * component copies the material and hands the copy to the renderers that used the original, so the
 * original keeps its own texture place. OnFrame then adds up time and places the next cell after
 * each period.
 */
#include "Engine/Core/Scenes.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "Engine/Drawing/Renderer.h"

namespace Client {

/// Plays a sheet of frames, row by row from its lower left corner, on all renderers of the scene with that material.
class TextureOffsetAnimator final : public Engine::Component {
    DESCRIBED_CLASS(TextureOffsetAnimator, Engine::Component);

protected:
    void OnWake() override
    {
        // Without a valid grid _material stays empty, and that keeps OnFrame from dividing by
        // zero.
        if (_gridSizeX <= 0 || _gridSizeY <= 0)
            return;
        _material = Copy(*_targetMaterial);
        _material->SetMainTexturePlace(FrameSize(), {});
        for (Engine::Renderer* renderer : Engine::World::Current().Scenes().FindAll<Engine::Renderer>(true)) {
            if (renderer->SharedMaterial() == _targetMaterial.Get())
                renderer->SetSharedMaterial(_material.Get());
        }
    }
    void OnFrame() override
    {
        _time += Engine::World::Current().Clock().DeltaTime();
        if (!_material || _time < _period)
            return;
        // The rest counts towards the next frame: with a period of 0.1, a time of 0.25 leaves 0.05
        // and still moves on by a single frame. A period of 0 moves on at each call and must not
        // reach fmod, which would give NaN.
        _time = _period > 0 ? std::fmod(_time, _period) : 0;
        _index = (_index + 1) % (_gridSizeX * _gridSizeY);
        // With 4 columns and 2 rows, index 5 is cell (1, 1), whose corner is at (0.25, 0.5).
        const Engine::Vector2 cell {float(_index % _gridSizeX), float(_index / _gridSizeX)};
        _material->SetMainTexturePlace(FrameSize(), cell * FrameSize());
    }
    void OnDestroy() override { Destroy(_material.Get()); }

private:
    Engine::Vector2 FrameSize() const { return {1 / float(_gridSizeX), 1 / float(_gridSizeY)}; }

    Engine::Handle<Engine::Material> _targetMaterial;
    int _gridSizeX = 0;
    int _gridSizeY = 0;
    /// Seconds per frame.
    float _period = 0;

    Engine::Handle<Engine::Material> _material;
    int _index = 0;
    float _time = 0;
};

DESCRIBE_CLASS(TextureOffsetAnimator)
{
    describe.Field("material", &TextureOffsetAnimator::_targetMaterial)
        .Field("columns", &TextureOffsetAnimator::_gridSizeX)
        .Field("rows", &TextureOffsetAnimator::_gridSizeY)
        .Field("period", &TextureOffsetAnimator::_period);
}

} // namespace Client
