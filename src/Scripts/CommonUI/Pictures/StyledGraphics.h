#pragma once

#include "Engine/Interface/Image.h"

namespace Client {

/// A surface that goes from one colour in its middle to another at its edge.
class GradientBackground final : public Engine::Graphic {
    DESCRIBED_CLASS(GradientBackground, Engine::Graphic);

public:
    void SetColors(const Engine::Color& middle, const Engine::Color& edge);
    /// Otherwise the alpha of its colours is ignored.
    void SetAllowTransparency(bool allow);

    Engine::Material* MaterialForRendering() override;

protected:
    void OnDestroy() override;

private:
    Engine::Color _color1 = Engine::Color::White;
    Engine::Color _color2 = {0, 0, 0, 1};
    /// The reach of the middle colour; 1 is to the edges.
    Engine::Vector2 _scale = Engine::Vector2::One;
    bool _allowTransparency = false;
    Engine::Handle<Engine::Material> _material;
};

/// A surface with the same sprite in all of its corners, which is drawn for the upper left one.
class BackgroundWithCorners final : public Engine::Graphic {
    DESCRIBED_CLASS(BackgroundWithCorners, Engine::Graphic);

protected:
    void FillMesh(Engine::Mesh& mesh) override;

private:
    Engine::Handle<Engine::Sprite> _cornerImage;
    float _cornerScale = 1;
};

/// A sprite, a quarter turned clockwise, that fills its rectangle.
class RotatedImage final : public Engine::Graphic {
    DESCRIBED_CLASS(RotatedImage, Engine::Graphic);

public:
    Engine::Sprite* GetSprite() const override { return _sprite.Get(); }
    void SetSprite(Engine::Sprite* sprite);
    Engine::Texture* MainTexture() override;

protected:
    void FillMesh(Engine::Mesh& mesh) override;

private:
    Engine::Handle<Engine::Sprite> _sprite;
};

/// A row of pictures, of which one is bright.
class RowIndicator final : public Engine::Component {
    DESCRIBED_CLASS(RowIndicator, Engine::Component);

public:
    void Highlight(int row);

protected:
    void OnStart() override { Highlight(0); }

private:
    Support::List<Engine::Handle<Engine::Image>> _indicatorImages;
};

} // namespace Client
