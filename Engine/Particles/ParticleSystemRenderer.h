#pragma once
#include "Particles/EffectRenderer.h"
#include "Particles/ParticleSystem.h"

namespace Engine {

// How the pictures of particles lie in the world.
enum class ParticleAlignment : int32_t {
    View,     // they face the camera
    Velocity, // the same, but their Y axis lies along the way that they fly
    Object,   // turned like the system
};
DESCRIBED(ParticleAlignment)

// Shows the particles of its object's system in the world, all at once.
class ParticleSystemRenderer final : public EffectRenderer {
public:
    ParticleAlignment alignment = ParticleAlignment::View;
    Vector2 pivot;                            // that particles are placed and turned by, in sizes from their middle
    float lengthScale = 1, velocityScale = 0; // along the velocity: a part of the size, and of the speed

private:
    void Build(MeshData& data, const Rect& uv) override;
    bool IsStretched() const override { return alignment == ParticleAlignment::Velocity; }
    void AddParticle(
        MeshData& data, const Particle& particle, const Matrix& place, const Quaternion& turn, const Rect& uv) const;
};
DESCRIBED(ParticleSystemRenderer)

} // namespace Engine
