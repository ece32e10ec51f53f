#pragma once

#include "Engine/Drawing/Renderer.h"
#include "TextSettings.h"

namespace Engine {

/// A text in the world, centred on its object and sorted like a sprite.
class WorldText : public Renderer, public TextSettings {
    DESCRIBED_CLASS(WorldText, Renderer);

public:
    const Color& GetColor() const { return _color; }
    void SetColor(const Color& color) { _color = color; }
    /// The width at which lines are wrapped.
    float Width() const { return _width; }
    void SetWidth(float width) { _width = width; }

    void Draw(Painter& painter, const Matrix4& worldToPixels) override;

protected:
    void OnTextChanged() override { }

private:
    Color _color = Color::White;
    float _width = 1000;
    Mesh _shape;
    std::vector<Handle<Texture>> _pictures;
};

} // namespace Engine
