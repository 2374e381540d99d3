#pragma once
#include "Particles/Between.h"
#include "Particles/ParticleShape.h"
#include "Types/Curve.h"
#include "Types/Gradient.h"

namespace Engine {

struct Particle {
    Vector3 position, velocity; // in the world, or in the space of its system
    Vector3 rotation;           // in degrees, about Z clockwise
    Vector3 size;
    Color color;
    float age, lifetime; // in seconds

    Vector3 startSize;
    Color startColor;
    float spin; // about Z, in degrees a second
};

// Emits many particles at one moment of the cycle.
struct ParticleBurst {
    float time = 0;
    int32_t count = 10;
};
DESCRIBED(ParticleBurst)

enum class ParticleSpace : int32_t {
    Local, // they move along with the system
    World,
};
DESCRIBED(ParticleSpace)

// Sends out particles and moves them until they end: sparks, smoke, rain. What shows them is another component.
class ParticleSystem final : public Component, public ILateUpdate {
public:
    float duration = 5; // of a cycle, in seconds
    bool loops = true, playOnAwake = true;
    bool prewarm = false; // on awake it is as if it had played for a cycle
    float simulationSpeed = 1;
    ParticleSpace simulationSpace = ParticleSpace::Local;
    int32_t maxParticles = 1000;

    float rateOverTime = 10; // particles a second
    List<ParticleBurst> bursts;
    ParticleShape shape;

    Between<float> startLifetime = 5, startSpeed = 5;
    Between<Vector3> startSize = Vector3{1, 1, 1}, startRotation;
    Between<Color> startColor = Color{1, 1, 1};

    float gravity = 0; // towards the ground, in units a second, each second
    float drag = 0;    // the part of its speed that a particle would lose in a second
    Between<float> spin;
    // Factors over a particle's life, at times from 0 to 1. They multiply the values with which it started.
    Curve sizeOverLifetime;
    Gradient colorOverLifetime;

    // Play, Stop, Clear and Simulate include the systems below its object. Play doesn't restart a playing system.
    void Play();
    // Stops emitting; living particles go on.
    void Stop();
    void Clear();
    // Restarts, advances by this many seconds, and freezes until Play.
    void Simulate(float seconds);
    // Returns whether it is emitting or has living particles.
    bool IsAlive() const;

    // Concerns this system alone, not those below it.
    bool isPlaying() const { return _isPlaying; }
    void Emit(int32_t count);
    const std::vector<Particle>& Particles() const { return _particles; }

private:
    void OnEnable() override;
    void OnDisable() override;
    void LateUpdate() override;

    template<class F> void ForEach(F&& call) const;
    void Advance(float seconds);
    void Skip(float seconds);
    void Move(Particle& particle, float seconds) const;
    void EmitBursts(float from, float to);
    void EmitSteadily(float seconds);
    bool HasRoom() const { return static_cast<int32_t>(_particles.size()) < maxParticles; }
    Particle& Add();

    std::vector<Particle> _particles; // the oldest first
    bool _isPlaying = false, _isFrozen = false;
    float _time = 0; // in the cycle
    float _due = 0;  // the part of the next particle that is due already
    Vector3 _pull;   // of the gravity, in the space of the particles
};
DESCRIBED(ParticleSystem)

} // namespace Engine
