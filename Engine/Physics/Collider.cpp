#include "Physics/Collider.h"

#include "Physics/Rigidbody.h"
#include "Physics/World.h"
#include "Scene/SceneObject.h"
#include "Types/Describe.h"

namespace Engine {

DESCRIBE(Collider, BASE(Component) PROPERTIES(center, size, radius, isTrigger) FIELDS(bounciness, friction))

void Collider::center(Vector3 value) {
    _center = value;
    TransformChanged();
}

void Collider::size(Vector3 value) {
    _size = {std::abs(value.x), std::abs(value.y), std::abs(value.z)};
    TransformChanged();
}

void Collider::radius(float value) {
    _radius = std::max(0.f, value);
    TransformChanged();
}

void Collider::isTrigger(bool value) {
    _isTrigger = value;
    TransformChanged();
}

const Physics::RoundedBox& Collider::Shape() const {
    if (_isShapeCached) return _shape;
    _shape = ComputeShape();
    _bounds = _shape.Bounds();
    _isShapeCached = _serial != 0; // only an enabled collider is notified of changes
    return _shape;
}

const Physics::Aabb& Collider::Bounds() const {
    Shape();
    return _bounds;
}

Physics::RoundedBox Collider::ComputeShape() const {
    const Matrix& toWorld = Object().transform.LocalToWorld();
    const Vector3 scale = {Length(toWorld.Column(0)), Length(toWorld.Column(1)), Length(toWorld.Column(2))};
    return {toWorld.TransformPoint(_center), Object().transform.rotation(), _size * scale * 0.5f,
        _radius * std::max({scale.x, scale.y, scale.z})};
}

Vector3 Collider::ClosestPoint(Vector3 point) const {
    const Physics::Gap gap = Shape().GapTo({point, point});
    return gap.distance > 0 ? gap.point : point;
}

Rigidbody* Collider::Body() const { return Object().GetComponentInParents<Rigidbody>(); }

void Collider::OnEnable() {
    Object().transform.AddWatcher(*this);
    Physics::World::Get().Add(*this);
}

void Collider::OnDisable() {
    Object().transform.RemoveWatcher(*this);
    _isShapeCached = false;
    Physics::World::Get().Remove(*this);
}

void Collider::TransformChanged() {
    _isShapeCached = false;
    if (_serial != 0) Physics::World::Get().MarkChanged(*this);
}

} // namespace Engine
