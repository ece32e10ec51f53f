#pragma once

#include "Graphic.h"
#include "Layout.h"

namespace Engine {

/// A sprite on a canvas, stretched over the rectangle; its border keeps its size. Without a sprite it is a plain
/// rectangle.
class Image : public Graphic, public LayoutItem {
    DESCRIBED_CLASS(Image, Graphic);

public:
    Sprite* GetSprite() const override { return _sprite.Get(); }
    void SetSprite(Sprite* sprite);

    /// Less than 1 makes the border of a small surface narrower.
    void SetBorderScale(float scale);

    /// The part that is shown, from 0 to 1, beginning at one edge.
    float FillAmount() const { return _fillAmount; }
    void SetFillAmount(float amount);

    Texture* MainTexture() override;

    /// The sprite's own size, or its border's.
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

/// Triangles that other code makes, on a canvas. The colour multiplies theirs, which fades them all.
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
