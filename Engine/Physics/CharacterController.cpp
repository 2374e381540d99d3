#include "Physics/CharacterController.h"

#include "Physics/Casts.h"
#include "Physics/Layers.h"
#include "Physics/Penetration.h"
#include "Scene/SceneObject.h"
#include "Tasks/MainThread.h"
#include "Types/Describe.h"

#include <numbers>

namespace Engine {

DESCRIBE(CharacterController, BASE(Collider) PROPERTIES(height) FIELDS(skinWidth, stepHeight, slopeLimit))

namespace {

using Physics::Capsule;

constexpr float MaxDepenetration = 0.04f; // metres in one move
constexpr int32_t MaxSlides = 4;

Vector3 Horizontal(Vector3 vector) { return {vector.x, 0, vector.z}; }
Vector3 AlongPlane(Vector3 vector, Vector3 normal) { return vector - normal * Dot(vector, normal); }

// Returns null unless it is another character of the same layer.
const CharacterController* AsPeer(const Collider& collider, const CharacterController& controller) {
    return collider.Object().layer() == controller.Object().layer() ? collider.As<CharacterController>() : nullptr;
}

// The stages of one move, among the colliders near it.
class CharacterMove {
public:
    struct Hit {
        Collider* collider;
        Vector3 point, normal;
    };

    // `near` and `hits` are buffers that outlive the move.
    CharacterMove(const CharacterController& controller, float reach, float groundHeight, std::vector<Collider*>& near,
        std::vector<Hit>& hits)
        : groundHeight(groundHeight), _controller(controller), _capsule(*controller.Shape().AsCapsule()),
          _stepHeight(controller.stepHeight),
          _minGroundNormal(std::cos(controller.slopeLimit * std::numbers::pi_v<float> / 180)), _near(near),
          _hits(hits) {
        _capsule.radius += controller.skinWidth;
        Physics::Aabb bounds = _capsule.Bounds().Expanded(reach + MaxDepenetration + 0.01f);
        bounds.max.y += _stepHeight;
        Physics::OverlapBounds(bounds, Physics::MetLayers(controller.Object().layer()), _near);
        std::erase_if(_near, [&](const Collider* other) {
            const CharacterController* peer = AsPeer(*other, controller);
            return &other->Object() == &controller.Object() ||
                   (peer && (controller.passesOthers || peer->passesOthers));
        });
        _hits.clear();
    }

    void LeaveOverlaps() {
        for (const Collider* other : _near) {
            const Capsule capsule = _capsule.Moved(moved);
            const Physics::Gap gap = other->Shape().GapTo(capsule);
            if (gap.distance > -2e-3f) continue;
            Vector3 away = gap.normal;
            // Characters on the same spot part sideways.
            if (away == Vector3() && other->As<CharacterController>()) away = {1, 0, 0};
            if (away == Vector3())
                away = Physics::Penetration(capsule, other->Shape()).value_or(Physics::Push()).direction;
            const float depth = -gap.distance;
            // Two characters in a crowd part even if others touch them: each goes half the way, and the others then
            // make room. All together push no farther than the walls in `_near` reach.
            if (AsPeer(*other, _controller))
                Slide(moved, away * std::clamp(MaxDepenetration - Length(moved), 0.f, depth / 2), true);
            else
                Sweep(moved, away * std::min(depth, MaxDepenetration));
        }
        _hits.clear();
    }

    void MoveSideways(Vector3 offset, bool canStep) {
        Vector3 stepped = moved;
        if (!Slide(moved, offset) || !canStep) return;

        const auto plainHits = static_cast<ptrdiff_t>(_hits.size());
        const float start = stepped.y;
        Sweep(stepped, {0, _stepHeight, 0});
        const float raised = stepped.y - start;
        Slide(stepped, offset);
        const std::optional<Hit> ground = Sweep(stepped, {0, -raised, 0});
        const bool isBetter = Dot(stepped - moved, offset) > 1e-6f * Length(offset) &&
                              (!ground || (ground->point.y - groundHeight <= _stepHeight && CanStandOn(*ground)));
        if (isBetter) {
            moved = stepped;
            _hits.erase(_hits.begin(), _hits.begin() + plainHits);
        } else {
            _hits.erase(_hits.begin() + plainHits, _hits.end());
        }
    }

    // Slides only on ground that is too steep to stand on.
    void MoveVertically(float distance) {
        Vector3 left = {0, distance, 0};
        for (int32_t i = 1; i < MaxSlides; i++) {
            const Vector3 from = moved;
            const std::optional<Hit> hit = Sweep(moved, left);
            if (!hit) return;
            isGrounded |= hit->normal.y > 0;
            if (CanStandOn(*hit)) {
                groundHeight = hit->point.y;
                return;
            }
            left = AlongPlane(left - (moved - from), hit->normal);
        }
    }

    Vector3 moved; // from the start
    bool isGrounded = false;
    float groundHeight;

private:
    // Advances `at` until the skin touches something.
    std::optional<Hit> Sweep(Vector3& at, Vector3 offset, bool ignoresPeers = false) {
        float length = Length(offset);
        if (length < 1e-6f) return {};
        const Vector3 direction = offset / length;
        const Capsule capsule = _capsule.Moved(at);
        std::optional<Hit> nearest;
        for (Collider* other : _near) {
            if (ignoresPeers && AsPeer(*other, _controller)) continue;
            if (const std::optional<Physics::Touch> touch = other->Shape().Sweep(capsule, direction, length)) {
                nearest = {other, touch->point, touch->normal};
                length = touch->distance;
            }
        }
        at += direction * length;
        if (nearest) _hits.push_back(*nearest);
        return nearest;
    }

    // Returns whether something steep was in the way. Steep faces count as upright, so they never lift the character.
    bool Slide(Vector3& at, Vector3 wanted, bool ignoresPeers = false) {
        bool isBlocked = false;
        Vector3 left = wanted, lastNormal;
        for (int32_t i = 0; i < MaxSlides && Dot(left, wanted) > 0; i++) {
            const Vector3 from = at;
            const std::optional<Hit> hit = Sweep(at, left, ignoresPeers);
            if (!hit) break;
            left -= at - from;
            Vector3 normal = hit->normal;
            if (normal.y < _minGroundNormal) {
                isBlocked = true;
                normal = Normalize(Horizontal(normal));
                left = Horizontal(left);
            }
            left = AlongPlane(left, normal);
            if (Dot(left, lastNormal) < -1e-6f) { // two planes leave only their crease
                const Vector3 crease = Normalize(Cross(lastNormal, normal));
                left = crease * Dot(left, crease);
            }
            lastNormal = normal;
        }
        return isBlocked;
    }

    // At the edge of a box that is no higher than a step, its top face gives the slope.
    bool CanStandOn(const Hit& hit) const {
        if (hit.normal.y >= _minGroundNormal) return true;
        const Physics::RoundedBox& box = hit.collider->Shape();
        if (hit.normal.y <= 0 || box.radius > 0 || hit.point.y - groundHeight > _stepHeight) return false;
        const Vector3 above = hit.point - Normalize(Horizontal(hit.normal)) * 0.01f + Vector3{0, 0.05f, 0};
        const std::optional<Physics::Touch> top = box.Cast(Capsule::Ball(above, 0), {0, -1, 0}, 0.1f);
        return top && top->normal.y >= _minGroundNormal;
    }

    const CharacterController& _controller;
    Capsule _capsule; // with its skin, at the start
    float _stepHeight, _minGroundNormal;
    std::vector<Collider*>& _near;
    std::vector<Hit>& _hits;
};

} // namespace

void CharacterController::height(float value) {
    _height = value;
    TransformChanged();
}

Physics::RoundedBox CharacterController::ComputeShape() const {
    const Matrix& toWorld = Object().transform.LocalToWorld();
    const float worldRadius = radius() * std::max(Length(toWorld.Column(0)), Length(toWorld.Column(2)));
    const float halfHeight = std::max(worldRadius, _height * Length(toWorld.Column(1)) / 2);
    return {toWorld.Column(3) + Vector3{0, halfHeight, 0}, {}, {0, halfHeight - worldRadius, 0}, worldRadius};
}

void CharacterController::Move(Vector3 offset) {
    if (!IsActive() || !std::isfinite(Length(offset))) return;
    static std::vector<Collider*> near;
    static std::vector<CharacterMove::Hit> hits;
    CharacterMove move(*this, Length(offset), _groundHeight, near, hits);
    move.LeaveOverlaps();
    move.MoveSideways(Horizontal(offset), _isGrounded);
    move.MoveVertically(offset.y);
    _isGrounded = move.isGrounded;
    _groundHeight = move.groundHeight;
    SceneObject& object = Object();
    object.transform.position(object.transform.position() + move.moved);
    if (hits.empty()) return;

    // A callback may move another character, which needs the buffer.
    std::vector<CharacterMove::Hit> reported = std::exchange(hits, {});
    for (size_t i = 0; i < object.Components().size(); i++) {
        const Component& component = *object.Components()[i];
        if (auto* receiver = component.IsActive() ? component.As<IControllerHit>() : nullptr)
            for (const auto& [collider, point, normal] : reported)
                Guard([&] { receiver->OnControllerHit({collider, point, normal}); });
    }
    hits = std::move(reported);
}

} // namespace Engine
