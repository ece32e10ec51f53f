#pragma once

#include "Engine/Text/TextSettings.h"
#include "Graphic.h"
#include "Layout.h"

namespace Engine {

/// A text on a canvas, in lines as long as its rectangle is wide.
class CanvasText : public Graphic, public TextSettings, public LayoutItem {
    DESCRIBED_CLASS(CanvasText, Graphic);

public:
    CanvasText();

    /// What is seen of a line that is longer than the rectangle: all of it, beyond the edges, or only the part that
    /// fits at its beginning or end.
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
    /// Whether it is drawn smaller when its rectangle is too small for it.
    bool _shrinks = false;
};

} // namespace Engine
