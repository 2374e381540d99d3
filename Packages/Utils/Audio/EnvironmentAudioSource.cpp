#include "Utils/Audio/EnvironmentAudioSource.h"

#include "Scene/SceneObject.h"
#include "Types/Describe.h"

namespace Kvd::Ibo::Game::Audio {

DESCRIBE(EnvironmentAudioSource, BASE(Component))

void EnvironmentAudioSource::Awake() {
    _audioSource = Object().GetComponent<AudioSource>();
    _audioSource->playOnAwake = false;
    _audioSource->Stop();
}

} // namespace Kvd::Ibo::Game::Audio
