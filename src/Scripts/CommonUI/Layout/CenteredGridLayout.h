#pragma once

#include "Engine/Interface/LayoutGroup.h"
#include "Engine/Math/Vector4.h"

namespace Client {

/// Puts equal entries into a rectangle, as large as possible and around its middle.
class CenteredGridLayout {
public:
    using Rect = Engine::Rect;
    using Vector2 = Engine::Vector2;

    /// The rectangles are those of the parent and of an entry at full size. A largest scale of 0 is none.
    CenteredGridLayout(const Rect& parentRect, const Rect& entryRect, int count, Vector2 spacing = {},
        const Engine::Padding& padding = {}, float maxEntryScale = 0, bool fillWholeRowsWhenPossible = false);

    /// 0 when there is no room: then nothing is laid out.
    float EntryScale() const { return _entryScale; }

    void InitLayout(const Support::List<Engine::SceneObject*>& entries) const;

private:
    /// The room that spacing and padding leave for the entries.
    Vector2 RoomFor(int columns, int rows) const;

    Rect _parentRect;
    Rect _entryRect;
    Vector2 _spacing;
    Engine::Padding _padding;
    float _entryScale = 0;
    int _columns = 0;
    int _rows = 0;
};

/// Lays its object's active children out in such a grid when it is enabled.
class CenteredGridLayoutComponent final : public Engine::Component {
    DESCRIBED_CLASS(CenteredGridLayoutComponent, Engine::Component);

public:
    void RefreshGrid();

protected:
    void OnEnable() override { RefreshGrid(); }

private:
    Engine::Vector2 _spacing;
    float _maxScale = 0;
    /// Left, bottom, right, top.
    Engine::Vector4 _padding;
};

} // namespace Client
