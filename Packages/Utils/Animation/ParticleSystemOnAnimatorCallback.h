#pragma once
#include "Particles/ParticleSystem.h"

namespace Kvd::Utils {

// Plays and stops particle systems, by the names of their objects, when events of animations say so. Not used by the
// game.
class ParticleSystemOnAnimatorCallback : public Component {
public:
    List<Handle<ParticleSystem>> _particlesFX;

    void PlayFX(const String& fxName);
    // Stops emitting. Particles that are already out live on unless they are cleared.
    void StopFX(const String& fxName);
    void StopAllFX() { TurnOffParticles(false); }
    void TurnOffParticles(bool clearParticles);

protected:
    void Awake() override;
    void OnDisable() override { TurnOffParticles(true); }
};
DESCRIBED(ParticleSystemOnAnimatorCallback)

} // namespace Kvd::Utils
