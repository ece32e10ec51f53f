#pragma once

#include "Engine/Pointer/PointerHandlers.h"
#include "Engine/Widgets/ScrollView.h"
#include "Support/Event.h"

namespace Client {

/// Lets a horizontal scroll view rest on whole pages only. Positions are those of its content.
class HorizontalScrollSnap final : public Engine::Component,
                                   public Engine::BeginDragHandler,
                                   public Engine::EndDragHandler {
    DESCRIBED_CLASS(HorizontalScrollSnap, Engine::Component);

public:
    /// Must be called before the first drag. The spacing is between two pages.
    void Initialize(int itemCount, int spacing);
    void SelectItem(int index, bool animated);
    bool MovingToTarget() const { return _movingToTarget; }
    float FindPositionToSnap(int index) const { return -float(index * PageWidth()) - float(ScrollerWidth()) / 2; }

    Support::Event<> OnDragStarted;

    void OnBeginDrag(Engine::PointerEvent& event) override;
    void OnEndDrag(Engine::PointerEvent& event) override;

protected:
    void OnFrame() override;
    void OnDisable() override;

private:
    Engine::SceneObject& Content() const;
    int ScrollerWidth() const;
    int PageWidth() const { return _spacing + ScrollerWidth(); }
    float FindClosestPositionToSnap(float position) const;
    void MoveTo(float x) { Content().SetLocalPosition({x, 0, 0}); }

    /// The part of the remaining way that it would go in a second.
    float _speed = 10;
    int _spacing = 0;
    int _itemsCount = 0;
    bool _movingToTarget = false;
    float _xPositionTarget = 0;
    /// The last finger to begin a drag moves the view.
    int _finger = Engine::InputEvent::Mouse;
    float _dragStartX = 0;
    double _dragStartTime = 0;
};

} // namespace Client
