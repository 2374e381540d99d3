#include "SoundManager/Sources/AudioClipProvider.h"

#include "Diagnostics/Log.h"
#include "Files/Files.h"
#include "Files/Folders.h"
#include "Tasks/Workers.h"
#include "Types/Describe.h"
#include "Types/Random.h"

namespace Kvd::SoundManager {

DESCRIBE(RandomType, VALUES(None, Regular, Sequentially, TryNotPlaySameInRow))
DESCRIBE(AudioClipProvider, FIELDS(clips, random, tail, hasMultipleClips, playlist))

namespace {

// The file with the path of the clip that a playlist has begun last. With a cleared cache it may come again.
String MemoryOf(const String& playlist) { return Folders::Current().cache + "/Playlists/" + playlist; }

// Keeps no frame waiting for the disk.
Async<> Remember(String playlist, String clip) {
    try {
        co_await Workers::Run([file = MemoryOf(playlist), clip] { Files::Write(file, clip); });
    } catch (const IOException& error) {
        LOG_AS(AudioClipProvider, Warn, "{0} can't note what it plays: {1}", playlist, error.Message());
    }
}

// Returns -1 when it isn't known.
int32_t RecallLastIndex(const String& playlist, const List<String>& clips) try {
    const String file = MemoryOf(playlist);
    return Files::Exists(file) ? clips.IndexOf(String(Files::Read(file))) : -1;
} catch (const IOException&) {
    return -1;
}

} // namespace

AudioClip* AudioClipProvider::GetClip() {
    if (clips.IsEmpty()) return nullptr;
    const int32_t last = std::exchange(_lastPlayedIndex, ChooseNextIndex());
    _nextIndex = {};
    AudioClip* chosen = GetClip(_lastPlayedIndex);
    if (IsPlaylist() && chosen) {
        if (AudioClip* before = last < 0 ? nullptr : GetClip(last); before && before != chosen) before->Unload();
        Remember(playlist, clips[_lastPlayedIndex]).Detach();
    }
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
    if (IsPlaylist()) {
        if (_lastPlayedIndex < 0) _lastPlayedIndex = RecallLastIndex(playlist, clips);
        return;
    }
    _lastPlayedIndex = -1;
    for (const Handle<AudioClip>& clip : _clips)
        if (clip) clip->samples(); // they are to be played at once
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
            if (clip && !IsPlaylist()) co_await clip->ReadAhead();
            loaded.push_back(clip);
        }
        SetLoaded(std::move(loaded));
    }
    if (IsPlaylist())
        if (AudioClip* next = GetClip(ChooseNextIndex())) co_await next->ReadAhead();
}

void AudioClipProvider::PrepareNextClip() {
    if (!IsPlaylist() || _nextIndex) return;
    if (AudioClip* next = GetClip(ChooseNextIndex())) next->ReadAhead().Detach();
}

} // namespace Kvd::SoundManager
