#include "SoundManager/Sources/AudioSourceWrapper.h"

#include "Scene/SceneObject.h"
#include "SoundManager/SoundManagerImplementation.h"
#include "Types/Describe.h"
#include "Types/Numbers.h"

namespace Kvd::SoundManager {

DESCRIBE(DuckingType, VALUES(Enabled, Disabled, Sender))
DESCRIBE(LoopType, VALUES(OnlyFirstClip, RandomClip))

namespace Internals {

AudioSourceWrapper::AudioSourceWrapper(
    const String& name, SoundManagerImplementation& soundManager, SceneObject& parent)
    : _soundManager(soundManager), _source(&parent.AddChild(name).AddComponent<AudioSource>()) {
    _source->playOnAwake = false;
}

AudioSourceWrapper::~AudioSourceWrapper() {
    StopImplementation();
    ClearFilters();
    if (_source) _source->Object().DestroyNow();
}

Vector3 AudioSourceWrapper::position() const { return _source ? _source->Object().transform.position() : Vector3(); }

void AudioSourceWrapper::position(Vector3 value) {
    if (_source) _source->Object().transform.position(value);
}

void AudioSourceWrapper::volume(float value) {
    _volume = Clamp01(value);
    UpdateSourceVolume();
}

void AudioSourceWrapper::UpdateSourceVolume() {
    if (!_owner || !_source) return;
    _source->volume = _volume * _soundManager.GetDuckingVolumeEffectRatio(_owner->duckingType()) * _fade *
                      _soundManager.GetVolumeOfTags(tags);
}

void AudioSourceWrapper::Play(float fadeInTime, int32_t clipIndex) {
    if (!_source || !clipProvider) return;
    _isPlayingTail = false;
    const bool wasPaused = std::exchange(_state, State::Playing) == State::Paused;
    const bool isStillFadingOut = wasPaused && _source->IsPlaying();
    if (!wasPaused)
        _source->clip = clipProvider->hasMultipleClips ? clipProvider->GetClip(clipIndex) : clipProvider->GetClip();
    _soundManager.OnPlay(*this);
    if (loop && loopType == LoopType::RandomClip) _onLoopRandomClip.Start();
    if (!isStillFadingOut) ResetFade();
    Fade(nullptr, fadeInTime, 1);
    if (!isStillFadingOut) StartSource();
}

void AudioSourceWrapper::StartSource() {
    _source->loops = loop && loopType == LoopType::OnlyFirstClip;
    for (const auto& filter : _filters) filter->OnSourcePlay();
    _reservedForDucking = false;
    UpdateSourceVolume();
    _source->Play();
}

void AudioSourceWrapper::Pause(float fadeOutTime) {
    if (_state == State::Stopped) return;
    if (_isPlayingTail) return StopImplementation(); // or resuming would undo the stop
    _soundManager.OnPause(*this);
    _state = State::Paused;
    _onLoopRandomClip.Stop();
    Fade(&AudioSourceWrapper::PauseImplementation, fadeOutTime, 0);
}

void AudioSourceWrapper::PauseImplementation() {
    if (!_source) return;
    for (const auto& filter : _filters) filter->OnSourcePause();
    _source->Pause();
}

void AudioSourceWrapper::Stop(float fadeOutTime) {
    if (!_source) return;
    _reservedForDucking = false;
    if (_state == State::Paused) return StopImplementation();

    AudioClip* tail = isPlaying() && clipProvider ? clipProvider->GetTailClip() : nullptr;
    if (tail && tail != _source->clip.Get()) {
        _source->clip = tail;
        _source->loops = false;
        _source->Play();
        _isPlayingTail = true;
        Fade(&AudioSourceWrapper::StopImplementation, tail->Length(), _volume);
    }
    if (fadeOutTime != 0) {
        _isPlayingTail = true;
        Fade(&AudioSourceWrapper::StopImplementation, fadeOutTime, 0);
    } else if (!tail) {
        StopImplementation();
    }
}

void AudioSourceWrapper::StopImplementation() {
    _isPlayingTail = false;
    _state = State::Stopped;
    _onLoopRandomClip.Stop();
    _soundManager.OnStop(*this);
    if (!_source) return;
    for (const auto& filter : _filters) filter->OnSourceStop();
    _source->Stop();
}

void AudioSourceWrapper::OnLoopRandomClip() {
    if (_state != State::Playing || _isPlayingTail || !_source) return;
    if (_source->IsPlaying()) {
        constexpr float secondsAhead = 5;
        if (_source->clip->Length() - _source->time() < secondsAhead) clipProvider->PrepareNextClip();
        return;
    }
    _source->clip = clipProvider->GetClip();
    _source->Play();
}

void AudioSourceWrapper::InvokeDucking() {
    if (_source && _source->output && _source->output->IsSilent()) return; // the player has turned it off
    // A source that has started is in use for as long as it plays; a reservation would outlast that.
    _reservedForDucking = _state == State::Stopped;
    _soundManager.OnInvokeDucking(*this);
}

void AudioSourceWrapper::ResetSource(std::shared_ptr<IAudioSourceOwner> newOwner) {
    ResetFade();
    StopImplementation();
    _reservedForDucking = false;
    _owner = std::move(newOwner);
}

void AudioSourceWrapper::AttachFilter(std::unique_ptr<ISoundFilter> filter) {
    try {
        filter->Attach(_source->Object());
        _filters.push_back(std::move(filter));
    } catch (const Exception&) {
        // The sound plays without it.
    }
}

void AudioSourceWrapper::Fade(FadeCallback onFade, float fadeTime, float target) {
    _onFade = onFade;
    _fadeTarget = target;
    if (fadeTime <= 0) return FinalizeFade();
    _fadeStart = _fade;
    _fadeTime = fadeTime;
    _fadeStartTime = RealGameTime();
    _onFadeUpdate.Start();
}

void AudioSourceWrapper::OnFadeUpdate() {
    const float t = (RealGameTime() - _fadeStartTime) / _fadeTime;
    if (t >= 1) return FinalizeFade();
    _fade = std::lerp(_fadeStart, _fadeTarget, t);
    UpdateSourceVolume();
}

void AudioSourceWrapper::FinalizeFade() {
    _fade = _fadeTarget;
    _onFadeUpdate.Stop();
    if (const FadeCallback callback = std::exchange(_onFade, nullptr)) (this->*callback)();
    UpdateSourceVolume();
}

void AudioSourceWrapper::ResetFade() {
    _onFade = nullptr;
    _fade = 0;
    _onFadeUpdate.Stop();
}

} // namespace Internals
} // namespace Kvd::SoundManager
