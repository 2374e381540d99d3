#include "Particles/ParticleSystemRenderer.h"

#include "Physics/Casts.h"
#include "Scene/Application.h"
#include "Types/Describe.h"

namespace Engine {

DESCRIBE(ParticleAlignment, VALUES(View, Velocity, Object))
DESCRIBE(ParticleSystemRenderer,
    BASE(EffectRenderer) FIELDS(alignment, pivot, lengthScale, velocityScale, clearance, surfaceLayers))

void ParticleSystemRenderer::Build(MeshData& data, const Rect& uv) {
    const auto* system = Object().GetComponent<ParticleSystem>();
    if (!system || system->Particles().empty()) return;
    const Transform& transform = Object().transform;
    const Matrix toWorld = system->simulationSpace == ParticleSpace::World ? Matrix() : transform.LocalToWorld();
    const Quaternion turn = transform.rotation();
    if (clearance > 0 && !system->loops && _origin != transform.position()) FindSurfaces(transform.position());
    for (const Particle& particle : system->Particles()) AddParticle(data, particle, toWorld, turn, uv);
}

void ParticleSystemRenderer::FindSurfaces(Vector3 origin) {
    constexpr float reach = 4, relief = 0.1f; // metres; the relief of a wall has no collider
    _origin = origin;
    // A ray that starts on a surface misses it, so they start above the floor and beside the wall that the burst is on.
    Vector3 start = Object().transform.LocalToWorld().TransformPoint({0, relief, 0});
    for (const Vector3 direction : {Vector3{1, 0, 0}, Vector3{-1, 0, 0}, Vector3{0, 0, 1}, Vector3{0, 0, -1}})
        if (Physics::Raycast({start - direction * relief, direction}, 2 * relief, surfaceLayers).collider)
            start -= direction * relief;
    const auto measure = [&](Vector3 direction) {
        const RaycastHit hit = Physics::Raycast({start, direction}, reach, surfaceLayers);
        return hit.collider ? std::max(hit.distance - relief, 0.0f) : 2 * reach;
    };
    _space.min = start - Vector3{measure({-1, 0, 0}), measure({0, -1, 0}), measure({0, 0, -1})};
    _space.max = start + Vector3{measure({1, 0, 0}), measure({0, 1, 0}), measure({0, 0, 1})};
}

Vector3 ParticleSystemRenderer::KeepClear(Vector3 middle, float distance, float aboveFloor) const {
    const auto keep = [&](float value, float low, float high) {
        return high - low > 2 * distance ? std::clamp(value, low + distance, high - distance) : (low + high) / 2;
    };
    // The floor counts for more than what is above it, such as a window sill.
    const float height = std::max(std::min(middle.y, _space.max.y - distance), _space.min.y + aboveFloor);
    return {keep(middle.x, _space.min.x, _space.max.x), height, keep(middle.z, _space.min.z, _space.max.z)};
}

void ParticleSystemRenderer::AddParticle(
    MeshData& data, const Particle& particle, const Matrix& toWorld, const Quaternion& turn, const Rect& uv) const {
    const uint32_t first = data.vertices.size();
    const float scale = Length(toWorld.Column(0));
    Vector2 size = Vector2{particle.size.x, particle.size.y} * scale;
    // Its edge is out of the floor at half its size, so a greater distance needn't lift it further.
    const float distance = clearance * size.x, aboveFloor = std::min(distance, size.x / 2 + 0.2f);
    const Vector3 middle = KeepClear(toWorld.TransformPoint(particle.position), distance, aboveFloor);
    const Vector3 before = middle - _space.min, behind = _space.max - middle;
    // Where it is narrow, a particle that is drawn behind figures still has to be before the wall.
    const float depth = std::min({distance, before.x, before.z, behind.x, behind.z});
    const Vector3 velocity = toWorld.TransformDirection(particle.velocity), direction = Normalize(velocity);
    const bool isStretched = alignment == ParticleAlignment::Velocity;
    if (isStretched) size.y = size.y * lengthScale + Length(velocity) * velocityScale;
    const Quaternion rotation = Quaternion::Euler(particle.rotation * Vector3{1, 1, -1});
    for (const Vector2 corner : {Vector2{0, 0}, {0, 1}, {1, 1}, {1, 0}}) {
        const Vector2 offset = (corner - Vector2{0.5f, 0.5f} + pivot) * size;
        const Vector3 turned = rotation * Vector3{offset.x, offset.y};
        Vertex& vertex = data.vertices.emplace_back(
            Vertex{.position = middle, .uv = uv.Min() + uv.Size() * corner, .color = particle.color});
        // The shader moves the corners of what faces the camera: by the normal, or aside from it.
        if (alignment == ParticleAlignment::Object)
            vertex.position += turn * turned;
        else if (!isStretched)
            vertex.normal = {turned.x, turned.y, depth};
        else {
            vertex.position += direction * offset.y;
            vertex.normal = direction * offset.x;
        }
    }
    data.AddTriangle(first, first + 1, first + 2);
    data.AddTriangle(first + 2, first + 3, first);
}

} // namespace Engine
