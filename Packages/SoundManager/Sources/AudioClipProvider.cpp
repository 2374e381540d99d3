#include "SoundManager/Sources/AudioClipProvider.h"

#include "Types/Describe.h"
#include "Types/Random.h"

namespace Kvd::SoundManager {

DESCRIBE(RandomType, VALUES(None, Regular, Sequentially, TryNotPlaySameInRow))
DESCRIBE(AudioClipProvider, FIELDS(clips, random, tail, hasMultipleClips))

AudioClip* AudioClipProvider::GetClip() {
    const int32_t count = clips.Count();
    if (count == 0) return nullptr;
    if (random == RandomType::None)
        _lastPlayedIndex = 0;
    else if (random == RandomType::Regular || _lastPlayedIndex < 0)
        _lastPlayedIndex = Random::Range(0, count);
    else
        _lastPlayedIndex =
            (_lastPlayedIndex + (random == RandomType::Sequentially ? 1 : Random::Range(1, count))) % count;
    return GetClip(_lastPlayedIndex);
}

AudioClip* AudioClipProvider::GetClip(int32_t index) const {
    return IsLoaded() ? _clips[std::clamp<int32_t>(index, 0, _clips.size() - 1)].Get() : nullptr;
}

std::vector<String> AudioClipProvider::Paths() const {
    std::vector<String> paths(clips.begin(), clips.end());
    paths.push_back(tail);
    return paths;
}

void AudioClipProvider::ReleaseResources() {
    for (const Handle<AudioClip>& clip : std::exchange(_clips, {}))
        if (clip) clip->Unload();
}

// They are to be played at once.
void AudioClipProvider::SetLoaded(std::vector<Handle<AudioClip>> loaded) {
    for (const Handle<AudioClip>& clip : loaded)
        if (clip) clip->samples();
    _clips = std::move(loaded);
    _lastPlayedIndex = -1;
}

void AudioClipProvider::LoadClips(Internals::ISoundManagerLoader& loader) {
    if (IsLoaded()) return;
    std::vector<Handle<AudioClip>> loaded;
    for (const String& path : Paths()) loaded.push_back(path.IsNullOrEmpty() ? nullptr : loader.Load<AudioClip>(path));
    SetLoaded(std::move(loaded));
}

Async<> AudioClipProvider::LoadClipsAsync(
    std::shared_ptr<Internals::ISoundManagerLoader> loader, CancellationToken token) {
    token.ThrowIfCancellationRequested();
    if (IsLoaded()) co_return;
    std::vector<Handle<AudioClip>> loaded;
    for (const String& path : Paths()) {
        AudioClip* clip = nullptr;
        if (!path.IsNullOrEmpty()) clip = co_await loader->LoadAsync<AudioClip>(path, token);
        loaded.push_back(clip);
    }
    SetLoaded(std::move(loaded));
}

} // namespace Kvd::SoundManager
