#pragma once
#include "Audio/AudioSource.h"
#include "SoundManager/Configuration/TagSet.h"
#include "SoundManager/Filters/SoundFilters.h"
#include "SoundManager/Sources/AudioClipProvider.h"
#include "Types/Vector.h"

namespace Kvd::SoundManager {

// Whether a sound is lowered during ducking, is left alone, or starts the ducking.
enum class DuckingType : int32_t { Enabled, Disabled, Sender };
DESCRIBED(DuckingType)

// Whether a loop repeats its first clip, or chooses a new one each time.
enum class LoopType : int32_t { OnlyFirstClip, RandomClip };
DESCRIBED(LoopType)

namespace Internals {

class SoundManagerImplementation;

// The borrower of a source. A pool may give the source to another one at any time, and does not notify the old one.
struct IAudioSourceOwner {
    virtual ~IAudioSourceOwner() = default;
    virtual DuckingType duckingType() const = 0;
};

// An audio source on an object of its own, with an owner, tags, fades, a tail clip and filters. Times are in seconds.
class AudioSourceWrapper final : public EngineObject {
public:
    AudioSourceWrapper(const String& name, SoundManagerImplementation& soundManager, SceneObject& parent);
    ~AudioSourceWrapper() override;

    TagSet tags;
    AudioClipProvider* clipProvider = nullptr; // of an asset
    bool loop = false;
    LoopType loopType = LoopType::OnlyFirstClip;

    // The wrapped source, for settings that pass straight through: output, pitch, pan, 3D settings. Throws once its
    // scene has ended.
    AudioSource& source() const { return *_source; }
    const IAudioSourceOwner* owner() const { return _owner.get(); }
    Vector3 position() const;
    void position(Vector3 value);
    // The sound's own level, from 0 to 1. What is heard is that times the ducking ratio, the fade and the tags'
    // volumes.
    float volume() const { return _volume; }
    void volume(float value);
    void UpdateSourceVolume();

    // A loop of random clips plays on between two of them.
    bool isPlaying() const { return _source && (_source->IsPlaying() || _onLoopRandomClip.IsRunning()); }
    bool isPlayingTail() const { return _isPlayingTail; }
    // Returns whether it is playing, paused, or reserved for ducking.
    bool isUsed() const { return isPlaying() || _reservedForDucking || _state == State::Paused; }

    // A paused source continues its clip.
    void Play(float fadeInTime, int32_t clipIndex);
    void Pause(float fadeOutTime);
    void Stop(float fadeOutTime);
    void InvokeDucking();
    // Silences it for a new owner, which it keeps alive.
    void ResetSource(std::shared_ptr<IAudioSourceOwner> newOwner);

    // A filter that fails to attach is dropped.
    void AttachFilter(std::unique_ptr<ISoundFilter> filter);
    const std::vector<std::unique_ptr<ISoundFilter>>& GetAttachedFilters() const { return _filters; }
    void ClearFilters() { _filters.clear(); }

private:
    enum class State { Stopped, Playing, Paused };
    using FadeCallback = void (AudioSourceWrapper::*)();

    void StartSource();
    void PauseImplementation();
    void StopImplementation();
    void OnLoopRandomClip();
    void Fade(FadeCallback onFade, float fadeTime, float target);
    void OnFadeUpdate();
    void FinalizeFade();
    void ResetFade();

    SoundManagerImplementation& _soundManager;
    Handle<AudioSource> _source;
    std::shared_ptr<IAudioSourceOwner> _owner;
    std::vector<std::unique_ptr<ISoundFilter>> _filters;
    State _state = State::Stopped;
    float _volume = 1;
    bool _isPlayingTail = false, _reservedForDucking = false;

    float _fade = 0, _fadeStart = 0, _fadeTarget = 0, _fadeTime = 0;
    double _fadeStartTime = 0;
    FadeCallback _onFade = nullptr;
    FrameCallback _onFadeUpdate{[this] { OnFadeUpdate(); }}, _onLoopRandomClip{[this] { OnLoopRandomClip(); }};
};

} // namespace Internals
} // namespace Kvd::SoundManager
