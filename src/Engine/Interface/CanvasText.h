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

    LayoutSizes SizesAlong(Axis axis) const override;
    void SetMaterialDirty() override;

protected:
    void OnEnable() override { Layout::Mark(Object()); }
    void OnDisable() override { Layout::Mark(Object()); }
    void OnTextChanged() override;
    void OnAnimated() override;
    void FillMesh(Mesh& mesh) override;
};

} // namespace Engine
