#pragma once
#include "Particles/ParticleSystem.h"
#include "Render/Sprite.h"

namespace Engine {

// How the pictures of particles lie in the world.
enum class ParticleAlignment : int32_t {
    View,     // they face the camera
    Velocity, // the same, but their Y axis lies along the way that they fly
    Object,   // turned like the system
};
DESCRIBED(ParticleAlignment)

// Shows the particles of its object's system in the world, all at once. Without materials it has one of its own.
class ParticleSystemRenderer final : public Renderer {
public:
    Handle<Sprite> sprite; // white when there is none
    ParticleAlignment alignment = ParticleAlignment::View;
    Vector2 pivot;                            // that particles are placed and turned by, in sizes from their middle
    float lengthScale = 1, velocityScale = 0; // along the velocity: a part of the size, and of the speed
    // They add light instead of covering what is behind them.
    bool glows = false;

    Mesh* GetMesh() override;

private:
    void OnEnable() override;
    void AddParticle(const Particle& particle, const Matrix& place, const Quaternion& turn, const Rect& uv);

    Mesh _mesh{"Particles"};
    MeshData _data; // of the mesh before, for its memory
    std::unique_ptr<Material> _material;
    int64_t _frame = -1;
};
DESCRIBED(ParticleSystemRenderer)

} // namespace Engine
