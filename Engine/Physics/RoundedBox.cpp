#include "Physics/RoundedBox.h"

namespace Engine::Physics {

namespace {

constexpr float Tolerance = 1e-4f; // a smaller gap is a touch
constexpr int32_t MaxAdvances = 32;
constexpr float Vector3::* Axes[] = {&Vector3::x, &Vector3::y, &Vector3::z};

Vector3 Absolute(Vector3 vector) { return {std::abs(vector.x), std::abs(vector.y), std::abs(vector.z)}; }

Vector3 ClampToCore(Vector3 point, Vector3 half) {
    return {std::clamp(point.x, -half.x, half.x), std::clamp(point.y, -half.y, half.y),
        std::clamp(point.z, -half.z, half.z)};
}

// Returns the point of the segment that is nearest to the core box, all in the box's space. The slope of the squared
// distance is linear between the six planes of the box, so its zero can be found exactly.
Vector3 NearestOnSegment(Vector3 start, Vector3 span, Vector3 half) {
    const auto slopeAt = [&](float fraction) {
        const Vector3 point = start + span * fraction;
        return Dot(point - ClampToCore(point, half), span);
    };
    float low = 0, high = 1, lowSlope = slopeAt(0);
    if (lowSlope >= 0) return start;
    float highSlope = slopeAt(1);
    if (highSlope <= 0) return start + span;
    for (const auto axis : Axes) {
        if (span.*axis == 0) continue;
        for (const float plane : {-(half.*axis), half.*axis}) {
            const float fraction = (plane - start.*axis) / span.*axis;
            if (fraction <= low || fraction >= high) continue;
            const float slope = slopeAt(fraction);
            (slope < 0 ? low : high) = fraction;
            (slope < 0 ? lowSlope : highSlope) = slope;
        }
    }
    return start + span * (low + (high - low) * lowSlope / (lowSlope - highSlope));
}

// A capsule in the space of a box.
class LocalCapsule {
public:
    LocalCapsule(const RoundedBox& box, const Capsule& capsule)
        : _box(box), _isRotated(box.rotation != Quaternion()), _start(ToLocal(capsule.from - box.center)),
          _span(ToLocal(capsule.to - capsule.from)), _radius(capsule.radius) {}

    // The result is in the box's space, like the offset.
    Gap GapAt(Vector3 offset) const {
        const Vector3 nearest = NearestOnSegment(_start + offset, _span, _box.halfSize);
        const Vector3 onCore = ClampToCore(nearest, _box.halfSize);
        const float length = Length(nearest - onCore);
        const Vector3 normal = length > 0 ? (nearest - onCore) / length : Vector3();
        return {length - _radius - _box.radius, onCore + normal * _box.radius, normal};
    }

    Gap ToWorld(const Gap& gap) const {
        if (!_isRotated) return {gap.distance, _box.center + gap.point, gap.normal};
        return {gap.distance, _box.center + _box.rotation * gap.point, _box.rotation * gap.normal};
    }

    // The gap to a convex shape never shrinks faster than it does now, so no advance goes too far.
    std::optional<Touch> Advance(Vector3 worldDirection, float length, float minApproach, bool touchesInside) const {
        const Vector3 direction = ToLocal(worldDirection);
        float distance = 0;
        for (int32_t i = 0; i < MaxAdvances; i++) {
            const Gap gap = GapAt(direction * distance);
            const float approach = -Dot(gap.normal, direction);
            if (!(approach > minApproach) || (i == 0 && gap.distance < 0 && !touchesInside)) break;
            if (gap.distance < Tolerance) {
                const Gap world = ToWorld(gap);
                return Touch{distance, world.point, world.normal};
            }
            distance += (gap.distance - Tolerance / 2) / approach;
            if (distance > length) break;
        }
        return {};
    }

private:
    Vector3 ToLocal(Vector3 direction) const { return _isRotated ? _box.rotation.Inverse() * direction : direction; }

    const RoundedBox& _box;
    bool _isRotated; // most floors and walls are not
    Vector3 _start, _span;
    float _radius;
};

// A ray against a box without a radius.
std::optional<Touch> CastSlabs(const RoundedBox& box, Vector3 origin, Vector3 direction, float length) {
    const Vector3 start = box.rotation.Inverse() * (origin - box.center),
                  localDirection = box.rotation.Inverse() * direction;
    float enter = -1, leave = length;
    Vector3 normal;
    for (const auto axis : Axes) {
        if (localDirection.*axis == 0) {
            if (std::abs(start.*axis) > box.halfSize.*axis) return {};
            continue;
        }
        const float plane = std::copysign(box.halfSize.*axis, localDirection.*axis);
        if (const float near = (-plane - start.*axis) / localDirection.*axis; near > enter) {
            enter = near;
            normal = {};
            normal.*axis = localDirection.*axis > 0 ? -1 : 1;
        }
        leave = std::min(leave, (plane - start.*axis) / localDirection.*axis);
    }
    if (enter < 0 || enter > leave) return {};
    return Touch{enter, origin + direction * enter, box.rotation * normal};
}

} // namespace

Aabb Capsule::Bounds() const { return Aabb::Around((from + to) * 0.5f, Absolute(to - from) * 0.5f).Expanded(radius); }

Aabb RoundedBox::Bounds() const {
    const Vector3 rounding = {radius, radius, radius};
    if (rotation == Quaternion()) return Aabb::Around(center, halfSize + rounding);
    return Aabb::Around(center, Absolute(rotation * Vector3{halfSize.x, 0, 0}) +
                                    Absolute(rotation * Vector3{0, halfSize.y, 0}) +
                                    Absolute(rotation * Vector3{0, 0, halfSize.z}) + rounding);
}

std::optional<Capsule> RoundedBox::AsCapsule() const {
    if ((halfSize.x > 0) + (halfSize.y > 0) + (halfSize.z > 0) > 1) return {};
    const Vector3 half = rotation == Quaternion() ? halfSize : rotation * halfSize;
    return Capsule{center - half, center + half, radius};
}

Gap RoundedBox::GapTo(const Capsule& capsule) const {
    const LocalCapsule local(*this, capsule);
    return local.ToWorld(local.GapAt({}));
}

std::optional<Touch> RoundedBox::Cast(const Capsule& capsule, Vector3 direction, float length) const {
    if (radius == 0 && capsule.radius == 0 && capsule.from == capsule.to)
        return CastSlabs(*this, capsule.from, direction, length);
    return LocalCapsule(*this, capsule).Advance(direction, length, 1e-6f, false);
}

std::optional<Touch> RoundedBox::Sweep(const Capsule& capsule, Vector3 direction, float length) const {
    return LocalCapsule(*this, capsule).Advance(direction, length, 1e-3f, true);
}

} // namespace Engine::Physics
