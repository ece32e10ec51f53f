#pragma once

#include "Engine/Math/Matrix4.h"
#include "EngineObject.h"
#include "Support/List.h"

#include <optional>

namespace Engine {

class SceneObject;

/// What an object keeps when it gets another parent: its values relative to the parent, or its place in the world.
enum class Keep { Local, World };

/// Is notified of changes to one object's placement, for components that derive its position from the parent's size.
class PlacementListener {
public:
    virtual ~PlacementListener() = default;
    /// The local position was set from outside.
    virtual void OnLocalPositionSet() = 0;
    virtual void OnParentChanged(Keep keep) = 0;
    virtual void OnChildAdded(SceneObject& child) = 0;
    /// A child came, went, moved among its siblings or was switched on or off.
    virtual void OnChildrenChanged() = 0;
};

/// The place of a scene object: its parent and children, and its position, rotation and scale.
class Transform : public EngineObject {
public:
    SceneObject* Parent() const { return _parent; }
    /// Null makes it a root. The object becomes the last child.
    void SetParent(SceneObject* parent, Keep keep = Keep::World);
    bool IsChildOf(const Transform& ancestor) const;

    /// In sibling order. Iterate by index when the loop may add or remove children.
    const Support::List<SceneObject*>& Children() const { return _children; }
    int ChildCount() const { return _children.Count(); }
    SceneObject& Child(int index) const { return *_children[index]; }
    /// Whether this object comes before the other one in depth-first order.
    bool ComesBefore(const Transform& other) const;
    /// The first direct child of that name, or null.
    SceneObject* FindChild(std::string_view name) const;

    int SiblingIndex() const;
    /// Indexes out of range mean the first or last place.
    void SetSiblingIndex(int index);
    void MoveToFront() { SetSiblingIndex(0); }
    void MoveToEnd() { SetSiblingIndex(INT32_MAX); }

    Vector3 LocalPosition() const { return _localPosition; }
    Quaternion LocalRotation() const { return _localRotation; }
    Vector3 LocalEulerAngles() const { return _localRotation.ToEuler(); }
    Vector3 LocalScale() const { return _localScale; }
    void SetLocalPosition(Vector3 position);
    void SetLocalRotation(const Quaternion& rotation);
    void SetLocalEulerAngles(Vector3 degrees) { SetLocalRotation(Quaternion::FromEuler(degrees)); }
    void SetLocalScale(Vector3 scale);

    Vector3 Position() const;
    Quaternion Rotation() const;
    Vector3 EulerAngles() const { return Rotation().ToEuler(); }
    /// The scale of all ancestors together, as far as a vector can express it.
    Vector3 Scale() const;
    void SetPosition(Vector3 position);
    void SetRotation(const Quaternion& rotation);
    void SetEulerAngles(Vector3 degrees) { SetRotation(Quaternion::FromEuler(degrees)); }

    Vector3 ToWorld(Vector3 localPoint) const { return LocalToWorld().TransformPoint(localPoint); }
    /// 0 along an axis that is scaled to 0.
    Vector3 ToLocal(Vector3 worldPoint) const { return WorldToLocal().TransformPoint(worldPoint); }
    /// The point of the object's own plane that is seen at that world position; none when the object is scaled to 0 or
    /// seen edge-on.
    std::optional<Vector2> PlanePointAt(Vector2 worldPlace) const;
    const Matrix4& LocalToWorld() const;
    const Matrix4& WorldToLocal() const;

    PlacementListener* GetPlacementListener() const { return _placementListener; }
    void SetPlacementListener(PlacementListener* listener) { _placementListener = listener; }
    /// Moves the object without notifying the listener, which calls this.
    void PlaceByListener(Vector3 localPosition);

protected:
    /// The list that holds this object, or null for the root of a template.
    Support::List<SceneObject*>* Siblings() const;

    SceneObject* _parent = nullptr;
    Support::List<SceneObject*> _children;

private:
    friend class Copier;
    friend class Life;

    void MarkMoved();

    Vector3 _localPosition;
    Vector3 _localScale = Vector3::One;
    Quaternion _localRotation;
    PlacementListener* _placementListener = nullptr;
    mutable bool _isWorldStale = true;
    mutable bool _isInverseStale = true;
    mutable Matrix4 _localToWorld;
    mutable Matrix4 _worldToLocal;
};

} // namespace Engine
