#include "SoundManager/Sources/AudioClipProvider.h"

#include "Types/Describe.h"
#include "Types/Random.h"

namespace Kvd::SoundManager {

DESCRIBE(RandomType, VALUES(None, Regular, Sequentially, TryNotPlaySameInRow))
DESCRIBE(AudioClipProvider, FIELDS(clips, random, tail, hasMultipleClips, isPlaylist))

AudioClip* AudioClipProvider::GetClip() {
    if (clips.IsEmpty()) return nullptr;
    const int32_t last = std::exchange(_lastPlayedIndex, ChooseNextIndex());
    _nextIndex = {};
    AudioClip* chosen = GetClip(_lastPlayedIndex);
    if (AudioClip* before = isPlaylist && last >= 0 ? GetClip(last) : nullptr; before && before != chosen)
        before->Unload();
    return chosen;
}

int32_t AudioClipProvider::ChooseNextIndex() {
    if (_nextIndex) return *_nextIndex;
    const int32_t count = clips.Count();
    if (random == RandomType::None)
        _nextIndex = 0;
    else if (random == RandomType::Regular || _lastPlayedIndex < 0)
        _nextIndex = Random::Range(0, count);
    else
        _nextIndex = (_lastPlayedIndex + (random == RandomType::Sequentially ? 1 : Random::Range(1, count))) % count;
    return *_nextIndex;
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

void AudioClipProvider::SetLoaded(std::vector<Handle<AudioClip>> loaded) {
    _clips = std::move(loaded);
    _nextIndex = {};
    if (isPlaylist) return;
    for (const Handle<AudioClip>& clip : _clips)
        if (clip) clip->samples(); // loads them, so that they play at once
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
    if (!IsLoaded()) {
        std::vector<Handle<AudioClip>> loaded;
        for (const String& path : Paths()) {
            AudioClip* clip = nullptr;
            if (!path.IsNullOrEmpty()) clip = co_await loader->LoadAsync<AudioClip>(path, token);
            if (clip && !isPlaylist) co_await clip->ReadAhead();
            loaded.push_back(clip);
        }
        SetLoaded(std::move(loaded));
    }
    if (isPlaylist)
        if (AudioClip* next = GetClip(ChooseNextIndex())) co_await next->ReadAhead();
}

void AudioClipProvider::PrepareNextClip() {
    if (!isPlaylist || _nextIndex) return;
    if (AudioClip* next = GetClip(ChooseNextIndex())) next->ReadAhead().Detach();
}

} // namespace Kvd::SoundManager
