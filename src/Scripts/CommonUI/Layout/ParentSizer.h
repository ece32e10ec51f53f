#pragma once

#include "Engine/Interface/Layout.h"
#include "Support/Enum.h"

namespace Client {

/// Sizes the parents of its object by the object's content: a button as wide as its text. A line that is longer than
/// the maximum is drawn smaller.
class ParentSizer final : public Engine::Component, public Engine::LayoutController {
    DESCRIBED_CLASS(ParentSizer, Engine::Component);

public:
    DEFINE_MEMBER_ENUM(Mode, Vertical, Horizontal, Both);

    // Units of the canvas. A maximum of 0 is none.

    int MinimumWidth = 0;
    int MaximumWidth = 0;
    int MinimumHeight = 0;
    int MaximumHeight = 0;
    /// On each side.
    int Margin = 120;

    float PreferredWidth() const { return PreferredSize(Engine::Axis::Horizontal); }
    float PreferredHeight() const { return PreferredSize(Engine::Axis::Vertical); }

    /// Runs by itself before a changed text is drawn. Call it to have the new size at once. Does nothing while the
    /// object is off.
    void SizeParents();

protected:
    void OnEnable() override { Engine::Layout::Mark(Object()); }

private:
    // Before the groups above place the parents.
    void MeasureHorizontal() override;
    void MeasureVertical() override;
    float PreferredSize(Engine::Axis axis) const;
    void SizeParents(Engine::Axis axis) const;
    void Size(Engine::SceneObject& parent, Engine::Axis axis) const;
    void FitLine();

    Mode _mode = Mode::Horizontal;
    int _parentsToSizeCount = 1;
};

} // namespace Client
