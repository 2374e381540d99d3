#include "Particles/ParticleSystem.h"

#include "Scene/Application.h"
#include "Types/Describe.h"
#include "Types/Numbers.h"

namespace Engine {

DESCRIBE(Between<float>, FIELDS(min, max))
DESCRIBE(Between<Vector3>, FIELDS(min, max))
DESCRIBE(Between<Color>, FIELDS(min, max))
DESCRIBE(ParticleBurst, FIELDS(time, count))
DESCRIBE(ParticleSpace, VALUES(Local, World))
DESCRIBE(ParticleSystem,
    BASE(Component) FIELDS(duration, loops, playOnAwake, prewarm, simulationSpeed, simulationSpace, maxParticles,
        rateOverTime, bursts, shape, startLifetime, startSpeed, startSize, startRotation, startColor, gravity, drag,
        spin, sizeOverLifetime, colorOverLifetime) ACTIONS(Play, Stop, Clear, Emit))

template<class F> void ParticleSystem::ForEach(F&& call) const {
    Object().ForEach([&](const SceneObject& object) {
        auto* system = object.GetComponent<ParticleSystem>();
        if (system && system->IsActive()) call(*system);
    });
}

void ParticleSystem::Play() {
    ForEach([](ParticleSystem& system) {
        system._isFrozen = false;
        if (std::exchange(system._isPlaying, true)) return;
        system._time = 0;
        system._due = 0;
    });
}

void ParticleSystem::Stop() {
    ForEach([](ParticleSystem& system) { system._isPlaying = false; });
}

void ParticleSystem::Clear() {
    ForEach([](ParticleSystem& system) { system._particles.clear(); });
}

void ParticleSystem::Simulate(float seconds) {
    Stop();
    Clear();
    Play();
    ForEach([&](ParticleSystem& system) {
        system.Skip(seconds);
        system._isFrozen = true;
    });
}

bool ParticleSystem::IsAlive() const {
    bool isAlive = false;
    ForEach([&](const ParticleSystem& system) { isAlive |= system._isPlaying || !system._particles.empty(); });
    return isAlive;
}

void ParticleSystem::OnEnable() {
    _isPlaying = playOnAwake;
    _isFrozen = false;
    _time = _due = 0;
    if (prewarm && playOnAwake) Skip(duration);
}

void ParticleSystem::OnDisable() {
    _isPlaying = false;
    _particles.clear();
}

void ParticleSystem::LateUpdate() {
    if (!_isFrozen) Advance(Application::Get().GetTime().delta * simulationSpeed);
}

void ParticleSystem::Skip(float seconds) {
    constexpr float step = 1.0f / 30, longest = 60;
    for (float remaining = std::min(seconds, longest); remaining > 0; remaining -= step)
        Advance(std::min(remaining, step));
}

void ParticleSystem::Advance(float seconds) {
    if (!(seconds > 0) || (!_isPlaying && _particles.empty())) return;
    const Transform& transform = Object().transform;
    _pull = simulationSpace == ParticleSpace::World
                ? Vector3{0, -gravity * Length(transform.LocalToWorld().Column(1)), 0}
                : transform.rotation().Inverse() * Vector3{0, -gravity, 0};
    for (Particle& particle : _particles) Move(particle, seconds);
    std::erase_if(_particles, [](const Particle& particle) { return particle.age >= particle.lifetime; });
    if (!_isPlaying) return;

    const float end = _time + seconds;
    EmitBursts(_time, end);
    EmitSteadily(loops ? seconds : std::min(seconds, duration - _time));
    _time = end;
    if (end < duration) return;
    _isPlaying = loops;
    _time = duration > 0 ? std::fmod(end, duration) : 0;
    if (loops) EmitBursts(0, _time);
}

void ParticleSystem::Move(Particle& particle, float seconds) const {
    particle.age += seconds;
    particle.velocity = (particle.velocity + _pull * seconds) * std::max(1 - drag * seconds, 0.0f);
    particle.position += particle.velocity * seconds;
    particle.rotation.z += particle.spin * seconds;
    const float t = particle.age / particle.lifetime;
    particle.size = particle.startSize * (sizeOverLifetime.keys.IsEmpty() ? 1 : sizeOverLifetime.Evaluate(t));
    const Color tint = colorOverLifetime.Evaluate(t), &start = particle.startColor;
    particle.color = {start.r * tint.r, start.g * tint.g, start.b * tint.b, start.a * tint.a};
}

void ParticleSystem::EmitBursts(float from, float to) {
    for (const ParticleBurst& burst : bursts)
        if (burst.time >= from && burst.time < to && burst.time <= duration) Emit(burst.count);
}

void ParticleSystem::EmitSteadily(float seconds) {
    if (!(rateOverTime > 0)) return;
    _due += rateOverTime * seconds;
    const float whole = std::floor(_due);
    _due -= whole;
    // Each has flown for as long as it would have been there, so that they keep their distance.
    for (int32_t remaining = std::min(ToIntegerLimited<int32_t>(whole), maxParticles); remaining-- > 0;)
        if (HasRoom()) Move(Add(), (_due + remaining) / rateOverTime);
}

void ParticleSystem::Emit(int32_t count) {
    for (; count > 0 && HasRoom(); count--) Move(Add(), 0);
}

Particle& ParticleSystem::Add() {
    auto [position, direction] = shape.Pick(Object());
    Vector3 velocity = direction * startSpeed.Pick(), size = startSize.Pick();
    if (simulationSpace == ParticleSpace::World) {
        const Matrix& toWorld = Object().transform.LocalToWorld();
        position = toWorld.TransformPoint(position);
        velocity = toWorld.TransformDirection(velocity);
        size = size * Vector3{Length(toWorld.Column(0)), Length(toWorld.Column(1)), Length(toWorld.Column(2))};
    }
    return _particles.emplace_back(Particle{.position = position,
        .velocity = velocity,
        .rotation = startRotation.Pick(),
        .lifetime = std::max(startLifetime.Pick(), 0.001f),
        .startSize = size,
        .startColor = startColor.Pick(),
        .spin = spin.Pick()});
}

} // namespace Engine
