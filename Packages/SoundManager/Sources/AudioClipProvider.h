#pragma once
#include "Audio/AudioClip.h"
#include "SoundManager/ISoundManagerLoader.h"

namespace Kvd::SoundManager {

// How the next clip is chosen. All but None draw the first one at random.
enum class RandomType : int32_t { None, Regular, Sequentially, TryNotPlaySameInRow };
DESCRIBED(RandomType)

// The clips of one sound, and the choice among them. A clip that is missing or not loaded is nullptr.
class AudioClipProvider {
public:
    List<String> clips; // asset paths
    RandomType random = RandomType::None;
    String tail;                   // the path of a clip that is played on stopping
    bool hasMultipleClips = false; // the caller chooses the clip by its index
    bool isPlaylist = false;       // its clips are long, so only the samples of the chosen one are in memory

    bool isRandom() const { return random != RandomType::None; }
    bool IsLoaded() const { return !_clips.empty(); }

    AudioClip* GetClip();
    // An index past the last clip gives the tail.
    AudioClip* GetClip(int32_t index) const;
    AudioClip* GetTailClip() const { return GetClip(clips.Count()); }

    // Loads the clips unless they are loaded already. A cancelled load leaves them unloaded.
    void LoadClips(Internals::ISoundManagerLoader& loader);
    // Also makes the next clip of a playlist ready.
    Async<> LoadClipsAsync(std::shared_ptr<Internals::ISoundManagerLoader> loader, CancellationToken token);
    // Chooses the next clip of a playlist and reads it on a worker. Calling it again does nothing.
    void PrepareNextClip();
    void ReleaseResources();

private:
    std::vector<String> Paths() const;
    void SetLoaded(std::vector<Handle<AudioClip>> loaded);
    int32_t ChooseNextIndex();

    std::vector<Handle<AudioClip>> _clips; // the candidates, then the tail
    int32_t _lastPlayedIndex = -1;
    std::optional<int32_t> _nextIndex; // once it is chosen
};
DESCRIBED(AudioClipProvider)

} // namespace Kvd::SoundManager
