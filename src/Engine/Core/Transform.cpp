/*
 * Keeps the tree of scene objects in order and works out their world placement on demand. Setters
 * store local values and mark the object and its descendants as stale; LocalToWorld and
 * WorldToLocal recompute their cached matrices when next read. Changes of position, parent or
 * sibling order are also reported to placement listeners. The casts to SceneObject rely on each
 * Transform being the base of one.
 */
#include "Transform.h"

#include "Life.h"
#include "Scene.h"

namespace Engine {

namespace {

/// The local scale that gives a world scale below a parent. Unchanged along axes where the parent's scale is 0.
Vector3 LocalScaleFor(Vector3 scale, Vector3 parent, Vector3 current)
{
    // A world scale of 6 below a parent scale of 2 gives 3. Below a parent scale of 0 no local
    // value could reach it, so the current one stays.
    const auto divide
        = [](float value, float divisor, float otherwise) { return divisor != 0 ? value / divisor : otherwise; };
    return {divide(scale.X, parent.X, current.X), divide(scale.Y, parent.Y, current.Y),
        divide(scale.Z, parent.Z, current.Z)};
}

int DepthOf(const Transform& object)
{
    int depth = 0;
    for (const SceneObject* above = object.Parent(); above; above = above->Parent())
        ++depth;
    return depth;
}

} // namespace

bool Transform::ComesBefore(const Transform& other) const
{
    const int depth = DepthOf(*this), otherDepth = DepthOf(other);
    const Transform *up = this, *otherUp = &other;
    // At most one of these two loops runs and lifts the deeper object to the other's depth. Depths
    // 3 and 1 lift this one by two levels.
    for (int i = otherDepth; i < depth; ++i)
        up = up->_parent;
    for (int i = depth; i < otherDepth; ++i)
        otherUp = otherUp->_parent;
    // Either both are the same object, which doesn't come before itself, or one is an ancestor of
    // the other and comes first.
    if (up == otherUp)
        return depth < otherDepth;
    // Both are at the same depth, so in separate trees they reach their roots together, where both
    // parents are null and the loop ends.
    while (up->_parent != otherUp->_parent) {
        up = up->_parent;
        otherUp = otherUp->_parent;
    }
    // Objects of different scenes are ordered by id.
    const auto* const siblings = up->Siblings();
    if (!siblings || siblings != otherUp->Siblings())
        return up->Id() < otherUp->Id();
    // Whichever of the two is met first in the list decides. The result is dereferenced unchecked,
    // which relies on both being in the list that Siblings returned.
    return *std::ranges::find_if(*siblings, [=](Transform* one) { return one == up || one == otherUp; }) == up;
}

SceneObject* Transform::FindChild(std::string_view name) const
{
    for (SceneObject* child : _children) {
        if (child->Name() == name)
            return child;
    }
    return nullptr;
}

bool Transform::IsChildOf(const Transform& ancestor) const
{
    // Starts with the object itself, so it counts as its own child. SetParent needs this to refuse
    // an object as its own parent.
    for (const Transform* object = this; object; object = object->_parent) {
        if (object == &ancestor)
            return true;
    }
    return false;
}

Support::List<SceneObject*>* Transform::Siblings() const
{
    // Returns the list itself, not a copy, so SetSiblingIndex and SetParent edit the real order
    // through it.
    if (_parent)
        return &static_cast<Transform*>(_parent)->_children;
    Scene* scene = static_cast<const SceneObject*>(this)->GetScene();
    return scene ? &scene->_roots : nullptr;
}

int Transform::SiblingIndex() const
{
    const auto* siblings = Siblings();
    return siblings ? siblings->IndexOf(const_cast<SceneObject*>(static_cast<const SceneObject*>(this))) : 0;
}

void Transform::SetSiblingIndex(int index)
{
    if (!Siblings())
        return;
    Support::List<SceneObject*>& siblings = *Siblings();
    const int current = SiblingIndex();
    // The inner max keeps the upper bound from falling below the lower one, which std::clamp
    // requires. INT32_MAX from MoveToEnd becomes the last index.
    const int target = std::clamp(index, 0, std::max(siblings.Count() - 1, 0));
    if (target == current)
        return;
    // Only the objects between the two places shift, by one. In A B C D, moving index 3 to 1 gives
    // A D B C, and moving 0 to 2 gives B C A D.
    const auto begin = siblings.begin();
    if (target < current)
        std::rotate(begin + target, begin + current, begin + current + 1);
    else
        std::rotate(begin + current, begin + current + 1, begin + target + 1);
    if (_parent && _parent->_placementListener)
        _parent->_placementListener->OnChildrenChanged();
}

void Transform::SetLocalPosition(Vector3 position)
{
    if (position == _localPosition)
        return;
    // The new position is stored and marked before the listener hears of it, so the listener reads
    // the current value.
    PlaceByListener(position);
    if (_placementListener)
        _placementListener->OnLocalPositionSet();
}

void Transform::PlaceByListener(Vector3 localPosition)
{
    _localPosition = localPosition;
    MarkMoved();
}

void Transform::SetLocalRotation(const Quaternion& rotation)
{
    if (rotation == _localRotation)
        return;
    _localRotation = rotation;
    MarkMoved();
}

void Transform::SetLocalScale(Vector3 scale)
{
    if (scale == _localScale)
        return;
    _localScale = scale;
    MarkMoved();
}

/// Stops at objects that are marked already: nothing below them was read since.
void Transform::MarkMoved()
{
    // This holds because LocalToWorld refreshes the ancestors first, so an object with a fresh
    // matrix has no stale ancestor.
    if (_isWorldStale)
        return;
    _isWorldStale = true;
    _isInverseStale = true;
    for (SceneObject* child : _children)
        child->MarkMoved();
}

const Matrix4& Transform::LocalToWorld() const
{
    if (_isWorldStale) {
        _localToWorld = Matrix4::FromPlacement(_localPosition, _localRotation, _localScale);
        // The parent's matrix stands on the left, so a point goes through the local placement
        // first. The recursion climbs only to the nearest ancestor whose matrix is fresh.
        if (_parent)
            _localToWorld = _parent->LocalToWorld() * _localToWorld;
        _isWorldStale = false;
    }
    return _localToWorld;
}

const Matrix4& Transform::WorldToLocal() const
{
    // Must come before the inverse is taken, as it may rebuild the matrix. It leaves the inverse's
    // own flag set, so inversion waits until someone asks for it.
    const Matrix4& localToWorld = LocalToWorld();
    if (_isInverseStale) {
        _worldToLocal = localToWorld.Inverse();
        _isInverseStale = false;
    }
    return _worldToLocal;
}

std::optional<Vector2> Transform::PlanePointAt(Vector2 worldPlace) const
{
    // Solves for the two local coordinates whose steps along the projected X and Y axes add up to
    // the offset. With the object at (10, 0) and scaled by 2, the place (14, 6) is (4, 6) away,
    // the determinant is 4 and the result is (2, 3).
    const Vector4 *columns = LocalToWorld().Columns, &x = columns[0], &y = columns[1];
    const float determinant = x.X * y.Y - x.Y * y.X;
    if (determinant == 0)
        return std::nullopt;
    const Vector2 away = worldPlace - Position().XY();
    return Vector2 {away.X * y.Y - away.Y * y.X, away.Y * x.X - away.X * x.Y} / determinant;
}

Vector3 Transform::Position() const
{
    const Vector4& column = LocalToWorld().Columns[3];
    return {column.X, column.Y, column.Z};
}

void Transform::SetPosition(Vector3 position)
{
    SetLocalPosition(_parent ? _parent->ToLocal(position) : position);
}

Quaternion Transform::Rotation() const
{
    // Multiplied up the ancestors instead of read from the matrix, where scale is mixed in.
    return _parent ? _parent->Rotation() * _localRotation : _localRotation;
}

void Transform::SetRotation(const Quaternion& rotation)
{
    // Solves parent * local = rotation for local. The inverse has to stand on the left, since
    // quaternion products don't commute.
    SetLocalRotation(_parent ? _parent->Rotation().Inverse() * rotation : rotation);
}

Vector3 Transform::Scale() const
{
    if (!_parent)
        return _localScale;
    // Each transformed axis is turned back, and only its own component is read. This keeps the
    // sign, so a mirrored -2 stays -2, but drops any shear.
    const Quaternion unturn = Rotation().Inverse();
    const Matrix4& matrix = LocalToWorld();
    return {(unturn * matrix.TransformVector({1, 0, 0})).X, (unturn * matrix.TransformVector({0, 1, 0})).Y,
        (unturn * matrix.TransformVector({0, 0, 1})).Z};
}

void Transform::SetParent(SceneObject* parent, Keep keep)
{
    auto& self = static_cast<SceneObject&>(*this);
    if (parent == _parent)
        return;
    if (parent && parent->IsChildOf(*this))
        throw Support::ArgumentException(self.Name() + " can't become a child of its own descendant " + parent->Name());
    if (parent && self.IsTemplate() && !parent->IsTemplate())
        throw Support::ArgumentException("The template " + self.Name() + " can't enter a scene, only copies of it can");

    Vector3 position;
    Vector3 scale;
    Quaternion rotation;
    // Read before the parent changes, since all three are derived from it.
    if (keep == Keep::World) {
        position = Position();
        rotation = Rotation();
        scale = Scale();
    }

    SceneObject* const formerParent = _parent;
    // Siblings depends on the parent and the scene. Here it still gives the old list; after both
    // have changed, the same call gives the new one.
    if (auto* siblings = Siblings())
        siblings->Remove(&self);
    _parent = parent;
    // Without a parent the object keeps its scene and becomes a root there.
    Scene* const scene = parent ? parent->GetScene() : self.GetScene();
    if (scene != self.GetScene())
        self.EnterScene(scene);
    if (auto* siblings = Siblings())
        siblings->Add(&self);
    // The parent may add a rectangle, which then takes part in the placement.
    if (parent && parent->_placementListener)
        parent->_placementListener->OnChildAdded(self);

    // Needed for Keep::Local too: the same local values give another world matrix below another
    // parent.
    MarkMoved();
    if (keep == Keep::World) {
        // Goes past OnLocalPositionSet, since the listener is told of the whole change by
        // OnParentChanged below.
        PlaceByListener(parent ? parent->ToLocal(position) : position);
        SetRotation(rotation);
        SetLocalScale(LocalScaleFor(scale, parent ? parent->Scale() : Vector3::One, _localScale));
    }
    if (formerParent && formerParent->_placementListener)
        formerParent->_placementListener->OnChildrenChanged();
    if (parent && parent->_placementListener)
        parent->_placementListener->OnChildrenChanged();
    if (_placementListener)
        _placementListener->OnParentChanged(keep);
    // Comes last, because whether the object is active depends on its new ancestors.
    Life::Current().RefreshActive(self);
}

} // namespace Engine
