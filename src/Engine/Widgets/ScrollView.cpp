#include "ScrollView.h"

#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"

namespace Engine {

DESCRIBE_CLASS(ScrollView)
{
    describe.Field("content", &ScrollView::_content)
        .Field("viewport", &ScrollView::_viewport)
        .Field("horizontal", &ScrollView::_isHorizontal)
        .Field("vertical", &ScrollView::_isVertical)
        .Field("inertia", &ScrollView::_hasInertia)
        .Requires<Rectangle>();
}

namespace {

/// The fraction of its velocity that a glide keeps per second.
constexpr float Remaining = 0.135f;
/// Below this speed, in units per second, a glide stops.
constexpr float Standing = 5;
/// Above this speed a touch stops the content and isn't a click.
constexpr float Noticed = 100;
/// The strength of the spring that pulls the content back into its bounds.
constexpr float Pull = 14;
constexpr float UnitsPerNotch = 100;
/// Shorter distances count as rounding errors.
constexpr float Least = 0.01f;
/// The longest time step, so that a pause doesn't throw the content to its end.
constexpr float LongestStep = 0.1f;

/// The content follows ever less the farther it is pulled out of bounds, and by no more than the viewport's size.
float Stretched(float pulled, float window)
{
    constexpr float Softness = 0.55f;
    return window > 0 ? pulled * window * Softness / (std::abs(pulled) * Softness + window) : 0;
}

float Pulled(float stretched, float window)
{
    constexpr float Softness = 0.55f;
    const float rest = (window - std::abs(stretched)) * Softness;
    return rest > 0 ? stretched * window / rest : stretched;
}

} // namespace

void ScrollView::SetDirections(bool isHorizontal, bool isVertical)
{
    _isHorizontal = isHorizontal;
    _isVertical = isVertical;
}

const Rectangle& ScrollView::Window() const
{
    return _viewport ? *_viewport : *Rectangle::Of(Object());
}

Rect ScrollView::ContentInWindow() const
{
    const SceneObject& window = Window().Object();
    const auto corners = _content->WorldCorners();
    Rect area = Rect::Between(window.ToLocal(corners[0]).XY(), window.ToLocal(corners[2]).XY());
    // Content smaller than the viewport stays at the side of its pivot.
    const Vector2 missing = Window().Size() - area.Size;
    for (const Axis axis : {Axis::Horizontal, Axis::Vertical}) {
        if (Along(missing, axis) <= 0)
            continue;
        Along(area.Min, axis) -= Along(missing, axis) * Along(_content->Pivot(), axis);
        Along(area.Size, axis) = Along(Window().Size(), axis);
    }
    return area;
}

Vector2 ScrollView::Overshoot(Vector2 movement) const
{
    const Rect content = ContentInWindow();
    const Rect& window = Window().Area();
    const auto along = [](float min, float max, float windowMin, float windowMax) {
        return std::max(min - windowMin, 0.f) + std::min(max - windowMax, 0.f);
    };
    const Vector2 min = content.Min + movement, max = content.Max() + movement;
    return Allowed(
        {along(min.X, max.X, window.Min.X, window.Max().X), along(min.Y, max.Y, window.Min.Y, window.Max().Y)});
}

void ScrollView::MoveContent(Vector2 movement)
{
    if (movement == Vector2())
        return;
    SceneObject& content = _content->Object();
    content.SetLocalPosition(content.LocalPosition() + Vector3(movement));
}

float ScrollView::NormalizedPosition(Axis axis) const
{
    if (!_content)
        return 0;
    const Rect content = ContentInWindow();
    const float hidden = Along(content.Size, axis) - Along(Window().Size(), axis);
    const float before = Along(Window().Area().Min, axis) - Along(content.Min, axis);
    return hidden > Least ? before / hidden : float(before > Least);
}

Vector2 ScrollView::NormalizedPosition() const
{
    return {NormalizedPosition(Axis::Horizontal), NormalizedPosition(Axis::Vertical)};
}

void ScrollView::SetNormalizedPosition(Axis axis, float position)
{
    if (!_content)
        return;
    const Rect content = ContentInWindow();
    const float hidden = Along(content.Size, axis) - Along(Window().Size(), axis);
    Vector2 movement;
    Along(movement, axis) = Along(Window().Area().Min, axis) - hidden * position - Along(content.Min, axis);
    if (std::abs(Along(movement, axis)) < Least)
        return;
    MoveContent(movement);
    Along(_velocity, axis) = 0;
}

void ScrollView::OnInitializeDrag(PointerEvent& event)
{
    // A touch on fast content only stops it. While content springs back into its bounds, a touch may be a click.
    event.CanClick = _velocity.Length() < Noticed || Overshoot().Length() > Least;
    Stop();
}

void ScrollView::OnBeginDrag(PointerEvent& event)
{
    if (!_content)
        return;
    _isDragged = true;
    _finger = event.Pointer;
    _secondsDragged = 0;
    _pointer = Window().Object().ToLocal(event.Position).XY();
    const Vector2 overshoot = Overshoot(), window = Window().Size();
    _pulled = {Pulled(overshoot.X, window.X), Pulled(overshoot.Y, window.Y)};
}

void ScrollView::OnDrag(PointerEvent& event)
{
    FollowPointer(event);
}

void ScrollView::OnEndDrag(PointerEvent& event)
{
    FollowPointer(event);
    if (IsDraggedBy(event))
        _isDragged = false;
}

void ScrollView::FollowPointer(const PointerEvent& event)
{
    if (!IsDraggedBy(event) || !_content)
        return;
    const Vector2 pointer = Window().Object().ToLocal(event.Position).XY();
    const Vector2 movement = Allowed(pointer - _pointer), window = Window().Size();
    _pointer = pointer;
    // Where the content would be if it followed without a limit.
    const Vector2 rest = Overshoot();
    const Vector2 pulled = Overshoot(movement + _pulled - rest);
    const Vector2 free = movement + _pulled - rest - pulled;
    _pulled = pulled;
    MoveContent(free + Vector2 {Stretched(pulled.X, window.X), Stretched(pulled.Y, window.Y)});
}

void ScrollView::OnScroll(PointerEvent& event)
{
    if (!_content)
        return;
    Stop();
    // The wheel scrolls sideways if the content can't move vertically.
    const float sideways = (_isVertical ? 0 : event.Scroll.Y) - event.Scroll.X;
    const Vector2 movement = Allowed(Vector2 {sideways, -event.Scroll.Y} * UnitsPerNotch);
    MoveContent(movement - Overshoot(movement));
}

void ScrollView::OnEnable()
{
    if (_content)
        _place = _content->Object().LocalPosition().XY();
}

void ScrollView::OnDisable()
{
    _isDragged = false;
    Stop();
}

void ScrollView::OnFrame()
{
    const float seconds = World::Current().Clock().UnscaledDeltaTime();
    if (!_content || seconds <= 0)
        return;
    if (!_isDragged)
        Glide(std::min(seconds, LongestStep));
    else if (_hasInertia)
        MeasureVelocity(seconds);
    const Vector2 place = _content->Object().LocalPosition().XY();
    if (place == _place)
        return;
    _place = place;
    Changed.Fire(NormalizedPosition());
}

void ScrollView::MeasureVelocity(float seconds)
{
    // The seconds over which a finger's speed is averaged, since fingers tremble. Quick flicks are shorter and count as
    // a whole.
    constexpr float Memory = 0.1f;
    _secondsDragged += seconds;
    const Vector2 movement = _content->Object().LocalPosition().XY() - _place;
    _velocity = Vector2::Lerp(_velocity, movement / seconds, seconds / std::min(_secondsDragged, Memory));
}

void ScrollView::Glide(float seconds)
{
    const Vector2 overshoot = Overshoot();
    Vector2 movement;
    for (const Axis axis : {Axis::Horizontal, Axis::Vertical}) {
        float& velocity = Along(_velocity, axis);
        const float distance = Along(overshoot, axis);
        if (std::abs(distance) > Least) {
            // A critically damped spring.
            const float push = (velocity + Pull * distance) * seconds, left = std::exp(-Pull * seconds);
            velocity = (velocity - Pull * push) * left;
            const float rest = (distance + push) * left;
            const bool isThere = std::abs(rest) < 0.5f || rest * distance < 0;
            Along(movement, axis) = (isThere ? 0 : rest) - distance;
            if (isThere)
                velocity = 0;
        } else {
            velocity *= std::pow(Remaining, seconds);
            if (std::abs(velocity) < Standing || !_hasInertia)
                velocity = 0;
            Along(movement, axis) = velocity * seconds;
        }
    }
    MoveContent(Allowed(movement));
}

} // namespace Engine
