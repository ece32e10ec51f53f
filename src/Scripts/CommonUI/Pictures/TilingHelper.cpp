/*
 * Keeps a repeated picture in proportion by giving its image a private copy of a tiling material
 * and writing repeat counts into it. Enabling and resizing lead to the same update, which reads
 * the rectangle and the sprite's size afresh. The copy is made by the first update that needs it
 * and destroyed with the component.
 */
#include "Engine/Data/Describe.h"
#include "Engine/Drawing/Sprite.h"
#include "Engine/Interface/Image.h"

namespace Client {

/// Repeats the picture on its object along one axis, so that it keeps its proportions. The sprite needs a texture of
/// its own.
class TilingHelper final : public Engine::Component, public Engine::ResizeListener {
    DESCRIBED_CLASS(TilingHelper, Engine::Component);

public:
    DEFINE_MEMBER_ENUM(Mode, Vertical, Horizontal);

    void OnResized() override { UpdateMaterial(); }

protected:
    void OnEnable() override { UpdateMaterial(); }
    void OnDestroy() override { Destroy(_material.Get()); }

private:
    void UpdateMaterial()
    {
        auto& image = Object().Require<Engine::Image>();
        const Engine::Vector2 size = image.GetRectangle().Size();
        // Also keeps a width of zero out of the vertical division by repeats.X below.
        image.SetEnabled(size.X >= 1);
        if (!image.IsEnabled() || !image.GetSprite())
            return;
        if (!_material)
            _material = Copy(*_tilingMaterial);
        const Engine::Vector2 repeats = size / image.GetSprite()->Size();
        const bool isHorizontal = _tilingMode == Mode::Horizontal;
        // Across the axis the picture fills the rectangle once. A 300 by 50 rectangle with a 100
        // by 100 sprite has repeats of 3 and 0.5, so horizontally it takes 3 / 0.5 = 6 pictures.
        const float along = isHorizontal ? repeats.X / repeats.Y : repeats.Y / repeats.X, across = _flip ? -1 : 1;
        _material->Values().SetFloat(Engine::PropertyId("_RepeatX"), isHorizontal ? along : across);
        _material->Values().SetFloat(Engine::PropertyId("_RepeatY"), isHorizontal ? across : along);
        image.SetMaterial(_material.Get());
    }

    Mode _tilingMode {};
    Engine::Handle<Engine::Material> _tilingMaterial;
    /// Mirrors it across.
    bool _flip = false;
    Engine::Handle<Engine::Material> _material;
};

DESCRIBE_CLASS(TilingHelper)
{
    describe.Field("along", &TilingHelper::_tilingMode)
        .Field("material", &TilingHelper::_tilingMaterial)
        .Field("flip", &TilingHelper::_flip)
        .Requires<Engine::Image>();
}

} // namespace Client
