#pragma once
#include "Audio/AudioSource.h"

namespace Kvd::Ibo::Game::Audio {

// Sounds that the events of an animation play by their index. Not used by the game.
class AudioSourcesCollection : public Component {
public:
    List<Handle<AudioSource>> _audioSources;

    void PlayByIndex(int32_t index);

protected:
    void Awake() override;
};
DESCRIBED(AudioSourcesCollection)

} // namespace Kvd::Ibo::Game::Audio
