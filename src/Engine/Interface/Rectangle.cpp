/*
 * Computes rectangles from their parents' areas and carries changes down the scene. The setters
 * store new values and end in FollowNewValues, which drops the edges from a template and calls
 * Follow. That updates the whole branch through FollowQuietly, which collects the resized
 * rectangles in a shared list, and then notifies their listeners, so that these see finished
 * areas. Template fields take another way: OnFieldRead settles conflicts between edges and
 * position, and OnRestored turns the remaining edges into anchors.
 */
#include "Rectangle.h"

#include "Engine/Core/Log.h"
#include "Engine/Data/Describe.h"
#include "Layout.h"

namespace Engine {

/// Written as a number of units, or "none".
class EdgeInset::FieldType final : public PlainType<EdgeInset> {
public:
    void Read(void* value, const TemplateValue& source, TemplateBuilder& builder) const override
    {
        EdgeInset inset {.IsGiven = source.Text != "none"};
        if (inset.IsGiven)
            TypeOf<float>().Read(&inset.Distance, source, builder);
        *static_cast<EdgeInset*>(value) = inset;
    }
};

DESCRIBE_CLASS(Rectangle)
{
    describe.Field("size", &Rectangle::_sizeDelta)
        .Field("at", &Rectangle::_anchoredPosition)
        .Field("left", &Rectangle::_left)
        .Field("bottom", &Rectangle::_bottom)
        .Field("right", &Rectangle::_right)
        .Field("top", &Rectangle::_top)
        .Field("pivot", &Rectangle::_pivot)
        .Field("anchorMin", &Rectangle::_anchorMin)
        .Field("anchorMax", &Rectangle::_anchorMax);
}

namespace {

/// Rectangles whose listeners are still to be notified, of all nested changes; each change uses the part that it added.
std::vector<Rectangle*> resized;

} // namespace

Rectangle* Rectangle::Outer() const
{
    const SceneObject* parent = Object().Parent();
    return parent ? Of(*parent) : nullptr;
}

Rect Rectangle::OuterArea() const
{
    const Rectangle* outer = Outer();
    return outer ? outer->_area : Rect();
}

Vector2 Rectangle::AnchorPoint() const
{
    const Rect outer = OuterArea();
    // The pivot also picks the point between the anchors. In a parent from -100 to 100 with
    // anchors 0.25 and 0.75, a pivot of 0 gives -50 and a pivot of 0.5 gives 0.
    return outer.Min + outer.Size * (_anchorMin + (_anchorMax - _anchorMin) * _pivot);
}

void Rectangle::SetSize(Vector2 size)
{
    // Reverses the size formula in FollowQuietly: for a size of 150 in a parent of 200 with
    // anchors 0 and 1, the delta is -50.
    SetSizeDelta(size - OuterArea().Size * (_anchorMax - _anchorMin));
}

void Rectangle::SetSize(Axis axis, float size)
{
    Vector2 delta = _sizeDelta;
    Along(delta, axis) = size - Along(OuterArea().Size * (_anchorMax - _anchorMin), axis);
    SetSizeDelta(delta);
}

void Rectangle::SetAnchors(Vector2 min, Vector2 max)
{
    _anchorMin = min;
    _anchorMax = max;
    FollowNewValues();
}

void Rectangle::SetPivot(Vector2 pivot)
{
    _pivot = pivot;
    FollowNewValues();
}

void Rectangle::SetAnchoredPosition(Vector2 position)
{
    _anchoredPosition = position;
    FollowNewValues();
}

void Rectangle::SetSizeDelta(Vector2 delta)
{
    _sizeDelta = delta;
    FollowNewValues();
}

void Rectangle::SetOffsetMin(Vector2 offset)
{
    // Read before the fields change, since it is computed from them. With corners at 0 and 100 and
    // a pivot of 0.5, an offset of 20 gives a delta of 80 and a position of 60, and the upper
    // corner stays at 60 + 40 = 100.
    const Vector2 max = OffsetMax();
    _sizeDelta = max - offset;
    _anchoredPosition = offset + _sizeDelta * _pivot;
    FollowNewValues();
}

void Rectangle::SetOffsetMax(Vector2 offset)
{
    const Vector2 min = OffsetMin();
    _sizeDelta = offset - min;
    _anchoredPosition = min + _sizeDelta * _pivot;
    FollowNewValues();
}

void Rectangle::SetInset(Edge edge, float inset, float size)
{
    const Axis axis = AxisOf(edge);
    const bool isFarEdge = edge == Edge::Right || edge == Edge::Top;
    const float pivot = Along(_pivot, axis);
    // Both anchors become 0 for a left or bottom edge and 1 for a right or top one. An inset of 10
    // from the right with a size of 40 and a pivot of 0.5 gives a position of -30, which puts the
    // right edge at -10.
    Along(_anchorMin, axis) = Along(_anchorMax, axis) = isFarEdge;
    Along(_sizeDelta, axis) = size;
    Along(_anchoredPosition, axis) = isFarEdge ? -inset - size * (1 - pivot) : inset + size * pivot;
    FollowNewValues();
}

std::array<Vector3, 4> Rectangle::WorldCorners() const
{
    const Vector2 min = _area.Min, max = _area.Max();
    const SceneObject& object = Object();
    return {object.ToWorld(min), object.ToWorld({min.X, max.Y}), object.ToWorld(max), object.ToWorld({max.X, min.Y})};
}

Rect Rectangle::WorldArea() const
{
    // Starts inside out, so that the first corner replaces both values. A turned rectangle gets an
    // area larger than itself.
    Vector2 min {INFINITY, INFINITY}, max {-INFINITY, -INFINITY};
    for (const Vector3 corner : WorldCorners()) {
        min = {std::min(min.X, corner.X), std::min(min.Y, corner.Y)};
        max = {std::max(max.X, corner.X), std::max(max.Y, corner.Y)};
    }
    return Rect::Between(min, max);
}

bool Rectangle::Contains(Vector2 worldPoint) const
{
    const std::optional<Vector2> point = Object().PlanePointAt(worldPoint);
    return point && _area.Contains(*point);
}

void Rectangle::OnAttached()
{
    SceneObject& object = Object();
    // Comes first because Of finds the rectangle through the listener.
    object.SetPlacementListener(this);
    // Anchored to the parent's middle, at the object's local position.
    _anchoredPosition = object.LocalPosition().XY();
    Follow();
    // Follows the computation above, since a child's new rectangle reads this area.
    for (SceneObject* child : object.Children())
        OnChildAdded(*child);
}

void Rectangle::OnDetached()
{
    Object().SetPlacementListener(nullptr);
}

void Rectangle::OnFieldRead(const void* field)
{
    LeaveEdges(_left, _right, Axis::Horizontal, field);
    LeaveEdges(_bottom, _top, Axis::Vertical, field);
}

/// Anchors an axis to the middle again when its edges are reset, or when "at" is given as anything but 0 along it.
/// Stretched axes keep their size.
void Rectangle::LeaveEdges(EdgeInset& first, EdgeInset& last, Axis axis, const void* newField)
{
    // Read now, because FollowInsets overwrites the position.
    const float place = Along(_anchoredPosition, axis);
    const bool isHeld = first.IsGiven || last.IsGiven;
    const bool isPlaced = newField == &_anchoredPosition && place != 0 && isHeld;
    const bool isTakenBack = (newField == &first || newField == &last) && !isHeld;
    if (!isPlaced && !isTakenBack)
        return;
    // When a position replaces edges, they are first turned into anchors and size. With both edges
    // given the axis stays stretched and just moves; with one it returns to the middle. Edges that
    // were taken back are no longer given, so this does nothing for them.
    FollowInsets(first, last, axis);
    if (!first.IsGiven || !last.IsGiven)
        Along(_anchorMin, axis) = Along(_anchorMax, axis) = 0.5f;
    Along(_anchoredPosition, axis) = isPlaced ? place : 0;
    // Otherwise OnRestored would apply the edges again over the position.
    first = last = {};
}

void Rectangle::OnRestored()
{
    // Edges are converted here rather than as they are read, because the result depends on the
    // pivot and size too.
    FollowInsets(_left, _right, Axis::Horizontal);
    FollowInsets(_bottom, _top, Axis::Vertical);
    // The objects below are restored next.
    FollowQuietly();
}

void Rectangle::OnEnable()
{
    Layout::Mark(Object());
}

void Rectangle::FollowInsets(const EdgeInset& first, const EdgeInset& last, Axis axis)
{
    if (!first.IsGiven && !last.IsGiven)
        return;
    const float pivot = Along(_pivot, axis);
    // The first edge alone gives anchors 0 and 0, the last alone 1 and 1, both 0 and 1. With 10
    // and 20 given and a pivot of 0.5, the delta is -30 and the position 10 - 15 = -5; in a parent
    // from -100 to 100 that covers -90 to 80.
    Along(_anchorMin, axis) = !first.IsGiven;
    Along(_anchorMax, axis) = last.IsGiven;
    if (first.IsGiven && last.IsGiven)
        Along(_sizeDelta, axis) = -first.Distance - last.Distance;
    const float size = Along(_sizeDelta, axis);
    Along(_anchoredPosition, axis)
        = first.IsGiven ? first.Distance + size * pivot : -last.Distance - size * (1 - pivot);
}

void Rectangle::FollowNewValues()
{
    _left = _bottom = _right = _top = {};
    Follow();
}

void Rectangle::OnLocalPositionSet()
{
    _left = _bottom = _right = _top = {};
    // The reverse of FollowQuietly: the object was moved directly, so the anchored position is
    // derived from where it is now.
    _anchoredPosition = Object().LocalPosition().XY() - AnchorPoint();
}

void Rectangle::OnParentChanged(Keep keep)
{
    // To stay in place in the world, the anchored position is worked out anew against the new
    // parent. Otherwise it is kept, and the object moves to the same place relative to the new
    // anchors.
    if (keep == Keep::World)
        OnLocalPositionSet();
    Follow();
}

void Rectangle::OnChildAdded(SceneObject& child)
{
    if (!Of(child))
        child.Add<Rectangle>();
}

void Rectangle::OnChildrenChanged()
{
    // Without a group here, the children's number and order don't affect the layout.
    if (_found.LayoutGroup)
        Layout::Mark(Object());
}

void Rectangle::Follow()
{
    // A listener may resize rectangles and so enter Follow again. That call adds its part behind
    // this one and removes it at its end, so the range from first to last stays intact. Indices
    // are used because the list may move in memory as it grows.
    const size_t first = resized.size();
    FollowQuietly();
    const size_t last = resized.size();
    for (size_t i = first; i < last; ++i)
        resized[i]->TellResized();
    resized.resize(first);
}

void Rectangle::FollowQuietly()
{
    SceneObject& object = Object();
    const Rect outer = OuterArea();
    const Vector2 size = outer.Size * (_anchorMax - _anchorMin) + _sizeDelta;
    const Vector2 position = AnchorPoint() + _anchoredPosition;
    if (position != object.LocalPosition().XY())
        object.PlaceByListener({position.X, position.Y, object.LocalPosition().Z});

    const Rect area {-(_pivot * size), size};
    // Rectangles below depend on nothing here but the area, so if it is unchanged the branch needs
    // no update, even when this object moved.
    if (area == _area)
        return;
    // A new pivot shifts the area without resizing it: the children follow, but no listener is
    // told.
    if (size != _area.Size && object.IsActive())
        resized.push_back(this);
    // Stored before the children are visited, since they read it through OuterArea.
    _area = area;
    for (const SceneObject* child : object.Children()) {
        if (Rectangle* rectangle = Of(*child))
            rectangle->FollowQuietly();
    }
}

void Rectangle::TellResized()
{
    // A listener notified earlier may have destroyed this rectangle.
    if (!IsAlive())
        return;
    Layout::Mark(Object());
    // By index, since listeners may add components.
    for (size_t i = 0; i < Object().Components().size(); ++i) {
        Component* component = Object().Components()[i];
        auto* listener = component->IsAwake() ? dynamic_cast<ResizeListener*>(component) : nullptr;
        if (listener)
            Guarded(component, [listener] { listener->OnResized(); });
    }
}

} // namespace Engine
