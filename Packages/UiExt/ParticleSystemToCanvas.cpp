#include "UiExt/ParticleSystemToCanvas.h"

#include "Types/Describe.h"

namespace Kvd::UI {

DESCRIBE(ParticleSystemToCanvas::GeneratorType, VALUES(Simple, Stretched))
DESCRIBE(ParticleSystemToCanvas,
    BASE(Graphic) FIELDS(generatorType, texture, generateMesh, pivot, lengthToWidthRatio, velocityScale))

void ParticleSystemToCanvas::OnEnable() {
    Graphic::OnEnable();
    _particle = Object().GetComponent<ParticleSystem>();
}

void ParticleSystemToCanvas::OnDisable() {
    Graphic::OnDisable();
    if (_particle) _particle->Clear();
}

void ParticleSystemToCanvas::LateUpdate() {
    if (!_particle) return;
    const bool isAlive = !_particle->Particles().empty();
    // Once more when the last one is gone.
    if (std::exchange(_wasAlive, isAlive) || isAlive) MarkChanged();
    if (generateMesh && _particle->isPlaying() && _particle->shape.type == ParticleShapeType::Mesh) FitEmitter();
}

void ParticleSystemToCanvas::FitEmitter() {
    _emitterData.Clear();
    const Rect rect = GetRect().rect();
    for (const Vector2 corner : {Vector2{0, 0}, {0, 1}, {1, 1}, {1, 0}}) {
        const Vector2 position = rect.Min() + rect.Size() * corner, away = corner * 2 - Vector2{1, 1};
        _emitterData.vertices.push_back(
            {.position = {position.x, position.y}, .normal = Normalize(Vector3{away.x, away.y})});
    }
    _emitterData.AddTriangle(0, 1, 2);
    _emitterData.AddTriangle(2, 3, 0);
    _emitter.Swap(_emitterData);
    _particle->shape.mesh = &_emitter;
}

void ParticleSystemToCanvas::BuildMesh(GraphicMesh& mesh) {
    if (!_particle) return;
    mesh.Begin(texture ? texture->texture : nullptr);
    const Matrix toGraphic =
        _particle->simulationSpace == ParticleSpace::World ? Object().transform.WorldToLocal() : Matrix();
    const Vector2 scale = {Length(toGraphic.Column(0)), Length(toGraphic.Column(1))};
    const Rect uv = texture ? texture->OuterUv() : Rect{};
    for (const Particle& particle : _particle->Particles()) {
        const Vector3 position = toGraphic.TransformPoint(particle.position);
        Vector2 size = Vector2{particle.size.x, particle.size.y} * scale, direction;
        if (generatorType == GeneratorType::Simple) {
            const float angle = particle.rotation.z * std::numbers::pi_v<float> / 180;
            direction = {std::cos(angle), -std::sin(angle)};
        } else {
            const Vector3 velocity = toGraphic.TransformDirection(particle.velocity);
            direction = Normalize(Vector2{velocity.x, velocity.y});
            size.x = size.x * lengthToWidthRatio + Length(velocity) * velocityScale;
        }
        const Vector2 right = direction * (size.x / 2), up = Vector2{-direction.y, direction.x} * (size.y / 2);
        const Vector2 middle = Vector2{position.x, position.y} + (right * pivot.x + up * pivot.y) * 2;

        const uint32_t first = mesh.vertices.size();
        for (const Vector2 corner : {Vector2{0, 0}, {0, 1}, {1, 1}, {1, 0}}) {
            const Vector2 at = middle + right * (corner.x * 2 - 1) + up * (corner.y * 2 - 1);
            mesh.vertices.push_back({{at.x, at.y}, uv.Min() + uv.Size() * corner, particle.color});
        }
        mesh.AddTriangle(first, first + 1, first + 2);
        mesh.AddTriangle(first + 2, first + 3, first);
    }
}

} // namespace Kvd::UI
