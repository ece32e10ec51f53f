#pragma once

#include "Engine/Text/TextSettings.h"
#include "Graphic.h"
#include "Layout.h"

namespace Engine {

/// A text on a canvas, wrapped at the width of its rectangle.
class CanvasText : public Graphic, public TextSettings, public LayoutItem {
    DESCRIBED_CLASS(CanvasText, Graphic);

public:
    CanvasText();

    /// Which part of a line is visible when it is longer than the rectangle: all of it, beyond the edges, or only as
    /// much of its beginning or end as fits.
    enum class Part { All, Beginning, End };
    void SetSeenPart(Part part);

    /// The lines as they are drawn.
    const TextLayout& ShownLayout() const;

    LayoutSizes SizesAlong(Axis axis) const override;
    void SetMaterialDirty() override;

protected:
    void OnEnable() override { Layout::Mark(Object()); }
    void OnDisable() override { Layout::Mark(Object()); }
    void OnTextChanged() override;
    void OnAnimated() override;
    void FillMesh(Mesh& mesh) override;

private:
    Part _seenPart = Part::All;
    /// Whether it shrinks when its rectangle is too small.
    bool _shrinks = false;
};

} // namespace Engine
