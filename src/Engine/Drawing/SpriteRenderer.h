#pragma once

#include "Renderer.h"

namespace Engine {

/// A sprite in the world, with its pivot at the object's position.
class SpriteRenderer final : public Renderer {
    DESCRIBED_CLASS(SpriteRenderer, Renderer);

public:
    Sprite* GetSprite() const { return _sprite.Get(); }
    void SetSprite(Sprite* sprite) { _sprite = sprite; }

    const Color& GetColor() const { return _color; }
    void SetColor(const Color& color) { _color = color; }

    void Draw(Painter& painter, const Matrix4& worldToPixels) override;

private:
    Handle<Sprite> _sprite;
    Color _color = Color::White;
    Mesh _shape;
};

} // namespace Engine
