#pragma once
#include "Types/Matrix.h"

namespace Engine {

class SceneObject;

// A component that decides where its object stands in the parent: a rectangle, whose place follows from the parent's
// size. When the place changes, it calls MarkChanged of the object's transform.
struct IPlacement {
    virtual Vector3 localPosition() const = 0;
    virtual void localPosition(Vector3 value) = 0;
    // Called when its world pose has changed since it was last read.
    virtual void Moved() = 0;

protected:
    ~IPlacement() = default;
};

// Notified when an object's world pose or layer changes. After one notice of a pose, the next comes only once the pose
// has been read again.
class TransformWatcher {
protected:
    ~TransformWatcher() = default;
    virtual void TransformChanged() = 0;

private:
    friend class Transform;

    TransformWatcher* _nextWatcher = nullptr;
};

// The local pose of an object, and the cached world pose that follows from its parents.
class Transform {
public:
    explicit Transform(SceneObject& object) : _object(object) {}

    Vector3 localPosition() const { return _placement ? _placement->localPosition() : _position; }
    void localPosition(Vector3 value);
    const Quaternion& localRotation() const { return _rotation; }
    void localRotation(const Quaternion& value);
    // The local rotation in degrees, as Quaternion::Euler takes them.
    Vector3 localEulerAngles() const { return _rotation.EulerAngles(); }
    void localEulerAngles(Vector3 value) { localRotation(Quaternion::Euler(value)); }
    Vector3 localScale() const { return _scale; }
    void localScale(Vector3 value);

    Vector3 position() const { return LocalToWorld().Column(3); }
    void position(Vector3 value);
    Quaternion rotation() const;
    void rotation(const Quaternion& value);

    const Matrix& LocalToWorld() const;
    Matrix WorldToLocal() const { return LocalToWorld().Inverse(); }

    // Increases with every change of the world pose.
    uint32_t Version() const {
        LocalToWorld(); // changes are only reported while the pose is known
        return _version;
    }

    // Sets the world pose as closely as the parents allow; shear from a rotated and scaled parent is lost.
    void PlaceInWorld(const Matrix& localToWorld, const Quaternion& rotation);
    // Invalidates the cached world pose, after a change of pose or parent.
    void MarkChanged();

    // A watcher must be removed before it is destroyed.
    void AddWatcher(TransformWatcher& watcher);
    void RemoveWatcher(TransformWatcher& watcher);

private:
    friend class SceneObject;
    friend class Component;

    const Transform* Parent() const;
    void NotifyWatchers();

    SceneObject& _object;
    IPlacement* _placement = nullptr;
    TransformWatcher* _firstWatcher = nullptr;
    Vector3 _position, _scale = {1, 1, 1};
    Quaternion _rotation;
    uint32_t _version = 0;
    mutable bool _isWorldKnown = false;
    mutable Matrix _localToWorld;
};
DESCRIBED(Transform)

} // namespace Engine
