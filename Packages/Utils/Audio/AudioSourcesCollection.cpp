#include "Utils/Audio/AudioSourcesCollection.h"

#include "Text/Format.h"
#include "Types/Describe.h"

namespace Kvd::Ibo::Game::Audio {

DESCRIBE(AudioSourcesCollection, BASE(Component) FIELDS(_audioSources) ACTIONS(PlayByIndex))

void AudioSourcesCollection::Awake() {
    if (_audioSources.Contains(Handle<AudioSource>()))
        throw Exception("There is empty AudioSource in audio sources array");
}

void AudioSourcesCollection::PlayByIndex(int32_t index) {
    const int32_t count = _audioSources.Count();
    if (index < 0) throw ArgumentException(Format("'{0}' must be greater than zero", index), "index");
    if (index >= count)
        throw ArgumentException(
            Format("'{0}' = {1} is out of range, audio sources count = {2}", "index", index, count), "index");
    if (const auto& source = _audioSources[index]) source->Play();
}

} // namespace Kvd::Ibo::Game::Audio
