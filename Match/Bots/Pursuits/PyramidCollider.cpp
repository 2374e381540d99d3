#include "Bots/Pursuits/PyramidCollider.h"

#include "Physics/Penetration.h"
#include "Scene/SceneObject.h"
#include "Types/Describe.h"

namespace Gameplay {

DESCRIBE(PyramidCollider, BASE(Component))

void PyramidCollider::Init(float angle, float height) {
    _halfWidth = std::tan(angle * std::numbers::pi_v<float> / 180) * height;
    _height = height;
}

std::optional<float> PyramidCollider::Penetration(const Collider& other) const {
    const float a = _halfWidth, h = _height;
    std::array<Vector3, 5> corners = {{{0, 0, 0}, {a, a, h}, {a, -a, h}, {-a, -a, h}, {-a, a, h}}};
    for (Vector3& corner : corners) corner = Object().transform.LocalToWorld().TransformPoint(corner);
    const std::optional<Physics::Push> push = Physics::Penetration(corners, other.Shape());
    return push ? std::optional(push->distance) : std::nullopt;
}

} // namespace Gameplay
