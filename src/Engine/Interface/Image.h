#pragma once

#include "Graphic.h"
#include "Layout.h"

namespace Engine {

/// A sprite on a canvas, stretched over the rectangle but for its border. Without a sprite it is a plain rectangle.
class Image : public Graphic, public LayoutItem {
    DESCRIBED_CLASS(Image, Graphic);

public:
    Sprite* GetSprite() const override { return _sprite.Get(); }
    void SetSprite(Sprite* sprite);

    /// A factor for the border's width, for small surfaces.
    void SetBorderScale(float scale);

    /// The visible fraction, from one edge.
    float FillAmount() const { return _fillAmount; }
    void SetFillAmount(float amount);

    Texture* MainTexture() override;

    /// The sprite's size, or its border's when it has one.
    LayoutSizes SizesAlong(Axis axis) const override;

protected:
    void OnEnable() override { Layout::Mark(Object()); }
    void OnDisable() override { Layout::Mark(Object()); }
    void FillMesh(Mesh& mesh) override;

private:
    float UnitsPerPixel() const;

    Handle<Sprite> _sprite;
    float _borderScale = 1;
    bool _isTiled = false;
    float _fillAmount = 1;
    Edge _fillFrom = Edge::Left;
};

/// Any texture on a canvas.
class RawImage final : public Graphic {
    DESCRIBED_CLASS(RawImage, Graphic);

public:
    Texture* MainTexture() override { return _texture.Get(); }
    void SetTexture(Texture* texture);

private:
    Handle<Texture> _texture;
};

/// Triangles made by other code, on a canvas. The colour is multiplied with theirs, to fade them all.
class FreeMesh final : public Graphic {
    DESCRIBED_CLASS(FreeMesh, Graphic);

public:
    void SetMesh(Mesh mesh);
    void Clear() { SetMesh({}); }

private:
    void FillMesh(Mesh& mesh) override;

    Mesh _shape;
};

} // namespace Engine
