#pragma once
#include "Particles/EffectRenderer.h"
#include "Particles/ParticleSystem.h"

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

private:
    void Build(MeshData& data, const Rect& uv) override;
    bool IsStretched() const override { return alignment == ParticleAlignment::Velocity; }
    void AddParticle(
        MeshData& data, const Particle& particle, const Matrix& place, const Quaternion& turn, const Rect& uv) const;
};
DESCRIBED(ParticleSystemRenderer)

} // namespace Engine
