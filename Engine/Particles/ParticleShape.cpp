#include "Particles/ParticleShape.h"

#include "Scene/SceneObject.h"
#include "Types/Describe.h"
#include "Types/Random.h"

namespace Engine {

DESCRIBE(ParticleShapeType, VALUES(Cone, Sphere, Circle, Box, Mesh, SkinnedMesh))
DESCRIBE(ParticleShape, FIELDS(type, radius, angle, length, position, rotation, scale, mesh, skinnedMeshRenderer))

namespace {

using Start = ParticleShape::Start;

Start PickInCone(const ParticleShape& cone) {
    const Vector2 point = Random::InsideUnitCircle();
    const float angle = std::clamp(cone.angle, 0.0f, 89.9f) * std::numbers::pi_v<float> / 180;
    const Vector2 aside = point * std::sin(angle); // those at the rim lean most
    const Vector3 direction = Normalize(Vector3{aside.x, aside.y, std::cos(angle)});
    return {Vector3{point.x, point.y} * cone.radius + direction * (cone.length * Random::Value()), direction};
}

Start PickOnMesh(const MeshData& mesh) {
    const int32_t triangles = mesh.indices.size() / 3;
    if (triangles == 0) return {{}, {0, 0, 1}};
    const uint32_t* corners = &mesh.indices[Random::Range(0, triangles) * 3];
    const Vertex &a = mesh.vertices[corners[0]], &b = mesh.vertices[corners[1]], &c = mesh.vertices[corners[2]];
    float toB = Random::Value(), toC = Random::Value();
    if (toB + toC > 1) {
        toB = 1 - toB;
        toC = 1 - toC;
    }
    const auto between = [&](Vector3 Vertex::* member) {
        return a.*member * (1 - toB - toC) + b.*member * toB + c.*member * toC;
    };
    Vector3 direction = between(&Vertex::normal);
    if (direction == Vector3()) direction = Cross(b.position - a.position, c.position - a.position);
    return {between(&Vertex::position), Normalize(direction)};
}

Start PickInSpace(const ParticleShape& shape, const SceneObject& system) {
    switch (shape.type) {
    case ParticleShapeType::Cone: return PickInCone(shape);
    case ParticleShapeType::Sphere: {
        const Vector3 direction = Random::OnUnitSphere();
        return {direction * (shape.radius * std::cbrt(Random::Value())), direction};
    }
    case ParticleShapeType::Circle: {
        const Vector2 point = Random::InsideUnitCircle(), direction = Normalize(point);
        return {Vector3{point.x, point.y} * shape.radius, {direction.x, direction.y}};
    }
    case ParticleShapeType::Box: {
        const auto anywhere = [] { return Random::Range(-0.5f, 0.5f); };
        return {{anywhere(), anywhere(), anywhere()}, {0, 0, 1}};
    }
    case ParticleShapeType::Mesh:
        if (shape.mesh) return PickOnMesh(shape.mesh->Data());
        break;
    case ParticleShapeType::SkinnedMesh:
        if (const Mesh* mesh = shape.skinnedMeshRenderer ? shape.skinnedMeshRenderer->GetMesh() : nullptr) {
            const Matrix toSystem = system.transform.WorldToLocal();
            const auto [position, direction] = PickOnMesh(mesh->Data());
            return {toSystem.TransformPoint(position), Normalize(toSystem.TransformDirection(direction))};
        }
        break;
    }
    return {{}, {0, 0, 1}};
}

} // namespace

Start ParticleShape::Pick(const SceneObject& system) const {
    const auto [point, direction] = PickInSpace(*this, system);
    const Quaternion turn = Quaternion::Euler(rotation);
    return {position + turn * (point * scale), turn * direction};
}

} // namespace Engine
