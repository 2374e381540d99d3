#pragma once
#include "Particles/EffectRenderer.h"
#include "Particles/ParticleSystem.h"
#include "Types/Aabb.h"

namespace Engine {

// How particle quads are oriented.
enum class ParticleAlignment : int32_t {
    View,     // facing the camera
    Velocity, // facing the camera, with the Y axis along the velocity
    Object,   // rotated like the system's object
};
DESCRIBED(ParticleAlignment)

// Draws the particles of the system on its object in one draw call.
class ParticleSystemRenderer final : public EffectRenderer {
public:
    ParticleAlignment alignment = ParticleAlignment::View;
    Vector2 pivot;                            // origin for position and rotation, in particle sizes from the centre
    float lengthScale = 1, velocityScale = 0; // length along the velocity: factors on size and on speed
    // The least distance of particles from floor and walls, in particle sizes: from 0.5 on, floor and walls don't cut
    // into particles that face the camera. Systems that loop ignore that, as they may move along. Figures that stand
    // less than this before a particle are drawn over it, so that a burst doesn't hide whom it hits.
    float clearance = 0;
    int32_t surfaceLayers = 0; // layers of floor and walls, with a bit for each

private:
    void Build(MeshData& data, const Rect& uv) override;
    bool IsStretched() const override { return alignment == ParticleAlignment::Velocity; }
    void FindSurfaces(Vector3 origin);
    Vector3 KeepClear(Vector3 middle, float distance, float aboveFloor) const;
    void AddParticle(
        MeshData& data, const Particle& particle, const Matrix& toWorld, const Quaternion& turn, const Rect& uv) const;

    std::optional<Vector3> _origin;                     // where the surfaces around it were last looked for
    Aabb _space = Aabb::Around({}, {1e6f, 1e6f, 1e6f}); // free space between those surfaces
};
DESCRIBED(ParticleSystemRenderer)

} // namespace Engine
