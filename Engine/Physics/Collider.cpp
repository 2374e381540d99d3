#include "Physics/Collider.h"

#include "Scene/SceneObject.h"
#include "Types/Describe.h"

namespace Engine {

DESCRIBE(Collider, BASE(Component) FIELDS(center, size, radius, isTrigger))

static std::vector<Collider*> all;

const std::vector<Collider*>& Collider::All() { return all; }
void Collider::OnEnable() { all.push_back(this); }
void Collider::OnDisable() { std::erase(all, this); }

Collider::Gap Collider::GapTo(Vector3 point) const {
    const Matrix& place = Object().transform.LocalToWorld();
    const Quaternion rotation = Object().transform.rotation();
    const Vector3 scale = {Length(place.Column(0)), Length(place.Column(1)), Length(place.Column(2))};
    const Vector3 local = rotation.Inverse() * (point - place.TransformPoint(center)), corner = size * scale * 0.5f;
    const auto beyond = [](float value, float limit) { return value - std::clamp(value, -limit, limit); };
    const Vector3 way = {beyond(local.x, corner.x), beyond(local.y, corner.y), beyond(local.z, corner.z)};
    const float length = Length(way);
    return {
        length - radius * std::max({scale.x, scale.y, scale.z}), length > 0 ? rotation * (way / length) : Vector3()};
}

} // namespace Engine
