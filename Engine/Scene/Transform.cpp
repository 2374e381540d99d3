#include "Scene/Transform.h"

#include "Scene/SceneObject.h"
#include "Types/Describe.h"

namespace Engine {

DESCRIBE(Transform, PROPERTIES(localPosition, localEulerAngles, localScale))

const Transform* Transform::Parent() const { return _object.Parent() ? &_object.Parent()->transform : nullptr; }

void Transform::localPosition(Vector3 value) {
    if (localPosition() == value) return;
    if (_placement)
        _placement->localPosition(value);
    else
        _position = value;
    MarkChanged();
}

void Transform::localRotation(const Quaternion& value) {
    if (_rotation == value) return;
    _rotation = value;
    MarkChanged();
}

void Transform::localScale(Vector3 value) {
    if (_scale == value) return;
    _scale = value;
    MarkChanged();
}

void Transform::position(Vector3 value) {
    localPosition(Parent() ? Parent()->WorldToLocal().TransformPoint(value) : value);
}

Quaternion Transform::rotation() const { return Parent() ? Parent()->rotation() * _rotation : _rotation; }

void Transform::rotation(const Quaternion& value) {
    localRotation(Parent() ? Parent()->rotation().Inverse() * value : value);
}

const Matrix& Transform::LocalToWorld() const {
    if (!_isWorldKnown) {
        _localToWorld = Matrix::Place(localPosition(), _rotation, _scale);
        if (Parent()) _localToWorld = Parent()->LocalToWorld() * _localToWorld;
        _isWorldKnown = true;
    }
    return _localToWorld;
}

void Transform::PlaceInWorld(const Matrix& localToWorld, const Quaternion& worldRotation) {
    rotation(worldRotation);
    const Matrix local = Parent() ? Parent()->WorldToLocal() * localToWorld : localToWorld;
    // What is left after turning back is the scale.
    const Quaternion back = _rotation.Inverse();
    localScale({(back * local.Column(0)).x, (back * local.Column(1)).y, (back * local.Column(2)).z});
    localPosition(local.Column(3));
}

void Transform::MarkChanged() {
    _version++;
    // If its world pose wasn't read since the last change, neither was that of any child.
    if (!std::exchange(_isWorldKnown, false)) return;
    if (_placement) _placement->Moved();
    NotifyWatchers();
    for (const auto& child : _object.Children()) child->transform.MarkChanged();
}

void Transform::AddWatcher(TransformWatcher& watcher) { watcher._nextWatcher = std::exchange(_firstWatcher, &watcher); }

void Transform::RemoveWatcher(TransformWatcher& watcher) {
    TransformWatcher** link = &_firstWatcher;
    while (*link && *link != &watcher) link = &(*link)->_nextWatcher;
    if (*link) *link = watcher._nextWatcher;
}

void Transform::NotifyWatchers() {
    for (TransformWatcher* watcher = _firstWatcher; watcher; watcher = watcher->_nextWatcher)
        watcher->TransformChanged();
}

} // namespace Engine
