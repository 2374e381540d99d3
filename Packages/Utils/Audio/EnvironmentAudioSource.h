#pragma once
#include "Audio/AudioSource.h"

namespace Kvd::Ibo::Game::Audio {

// Holds the sound of its object until the match starts. Not used by the game.
class EnvironmentAudioSource : public Component {
public:
    void Play() { _audioSource->Play(); }

protected:
    void Awake() override;

private:
    Handle<AudioSource> _audioSource;
};
DESCRIBED(EnvironmentAudioSource)

} // namespace Kvd::Ibo::Game::Audio
