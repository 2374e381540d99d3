#include "Utils/Animation/ParticleSystemOnAnimatorCallback.h"

#include "Scene/SceneObject.h"
#include "Types/Describe.h"

namespace Kvd::Utils {

DESCRIBE(ParticleSystemOnAnimatorCallback,
    BASE(Component) FIELDS(_particlesFX) ACTIONS(PlayFX, StopFX, StopAllFX, TurnOffParticles))

void ParticleSystemOnAnimatorCallback::Awake() {
    for (const Handle<ParticleSystem>& particles : _particlesFX)
        if (particles) particles->playOnAwake = false;
    TurnOffParticles(true);
}

void ParticleSystemOnAnimatorCallback::PlayFX(const String& fxName) {
    for (const Handle<ParticleSystem>& particles : _particlesFX)
        if (particles && particles->Object().name == fxName) particles->Play();
}

void ParticleSystemOnAnimatorCallback::StopFX(const String& fxName) {
    for (const Handle<ParticleSystem>& particles : _particlesFX)
        if (particles && particles->Object().name == fxName) particles->Stop();
}

void ParticleSystemOnAnimatorCallback::TurnOffParticles(bool clearParticles) {
    for (const Handle<ParticleSystem>& particles : _particlesFX) {
        if (!particles) continue;
        particles->Stop();
        if (clearParticles) particles->Clear();
    }
}

} // namespace Kvd::Utils
