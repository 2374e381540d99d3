#include "SpringBone/SpringBoneCollider.h"

#include "Scene/SceneObject.h"
#include "Types/Describe.h"

namespace Kvd::SpringBone {

DESCRIBE(BoundSpace, VALUES(Inside, Outside))
DESCRIBE(SpringBoneCollider, BASE(Component) FIELDS(center, boundSpace))
DESCRIBE(SpringBoneColliderSphere, BASE(SpringBoneCollider) FIELDS(radius))
DESCRIBE(SpringBoneColliderPlane::Axis, VALUES(X, Y, Z))
DESCRIBE(SpringBoneColliderPlane, BASE(SpringBoneCollider) FIELDS(axis))

bool SpringBoneColliderSphere::Collide(Vector3& position, float particleRadius) const {
    const Matrix& toWorld = Object().transform.LocalToWorld();
    const Vector3 middle = toWorld.TransformPoint(center);
    const float limit = radius * Length(toWorld.Column(0)) + particleRadius, distance = Distance(position, middle);
    if (distance == 0 || (boundSpace == BoundSpace::Outside ? distance >= limit : distance <= limit)) return false;
    position = middle + (position - middle) * (limit / distance);
    return true;
}

bool SpringBoneColliderPlane::Collide(Vector3& position, float) const {
    const Matrix& toWorld = Object().transform.LocalToWorld();
    const Vector3 normal = Normalize(toWorld.Column(static_cast<int32_t>(axis)));
    const float distance = Dot(position - toWorld.TransformPoint(center), normal);
    if (boundSpace == BoundSpace::Outside ? distance >= 0 : distance <= 0) return false;
    position -= normal * distance;
    return true;
}

} // namespace Kvd::SpringBone
