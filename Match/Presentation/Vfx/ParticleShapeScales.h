#pragma once
#include "Particles/ParticleSystem.h"

namespace Gameplay::VFXs {

// The authored scales of the shapes of particle systems, so that a pooled effect can be fitted to body after body.
class ParticleShapeScales {
public:
    void Record(const List<Handle<ParticleSystem>>& systems) {
        for (const Handle<ParticleSystem>& system : systems) _scales.emplace_back(system, system->shape.scale);
    }
    void Apply(Vector3 factor) const {
        for (const auto& [system, scale] : _scales) system->shape.scale = scale * factor;
    }

private:
    std::vector<std::pair<Handle<ParticleSystem>, Vector3>> _scales;
};

} // namespace Gameplay::VFXs
