#include "SoundManager/SoundManagerImplementation.h"

#include "Diagnostics/Log.h"
#include "Scene/Application.h"
#include "SoundManager/SampleEffectConfigurationData.h"

namespace Kvd::SoundManager::Internals {

// The voices of one sound. Each belongs to whoever took it last.
class AudioSourcePool {
public:
    AudioSourcePool(const String& id, SampleEffectConfigurationData& data)
        : _data(&data), _object(&Application::Get().LastingScene().Add(id)), _voices(data.voices) {
        for (Voice& voice : _voices) {
            auto source = std::make_unique<AudioSource>();
            source->playOnAwake = false;
            source->output = data.output;
            source->pan = data.stereoPan;
            source->loops = data.loop;
            source->bypassesFilters = data.ignoreFilters;
            source->spatialBlend = data.spatialBlend;
            source->rolloff = data.volumeRolloff;
            source->minDistance = data.minDistance;
            source->maxDistance = data.maxDistance;
            voice.source = source.get();
            _object->AddChild("Voice").AddComponent(std::move(source));
        }
    }
    ~AudioSourcePool() {
        if (_object) _object->Destroy();
    }
    AudioSourcePool(const AudioSourcePool&) = delete;
    AudioSourcePool& operator=(const AudioSourcePool&) = delete;

    // A voice that is ready to start, or nullptr when there is nothing to play or no voice is free.
    AudioSource* Take(const void* owner, std::optional<int32_t> clipIndex) {
        AudioClip* clip = NextClip(clipIndex);
        Voice* voice = clip ? NextVoice() : nullptr;
        if (!voice) return nullptr;
        voice->owner = owner;
        AudioSource& source = *voice->source;
        source.Stop();
        source.clip = clip;
        source.volume = _data->volume.GetValue();
        source.pitch = _data->pitch.GetValue();
        return &source;
    }
    // The voice that still belongs to the owner, or nullptr.
    AudioSource* Find(const void* owner) const {
        const auto voice = std::ranges::find(_voices, owner, &Voice::owner);
        return voice == _voices.end() ? nullptr : voice->source.Get();
    }
    void Release(const void* owner) {
        const auto voice = std::ranges::find(_voices, owner, &Voice::owner);
        if (voice == _voices.end()) return;
        voice->owner = nullptr;
        if (voice->source) voice->source->Stop();
    }

private:
    struct Voice {
        Handle<AudioSource> source;
        const void* owner = nullptr;
    };

    AudioClip* NextClip(std::optional<int32_t> index) {
        const int32_t count = _data->clips.Count();
        if (count == 0) return nullptr;
        if (_data->hasMultipleClips) return _data->clips[std::clamp(index.value_or(0), 0, count - 1)].Get();
        if (_data->random == RandomType::None)
            _lastClip = 0;
        else if (!_lastClip || _data->random == RandomType::Regular)
            _lastClip = Random::Range(0, count);
        else
            _lastClip =
                (*_lastClip + (_data->random == RandomType::Sequentially ? 1 : Random::Range(1, count))) % count;
        return _data->clips[*_lastClip].Get();
    }

    // Those that have rested longest come first.
    Voice* NextVoice() {
        const int32_t count = _voices.size();
        for (int32_t i = 1; i <= count; i++) {
            Voice& voice = _voices[(_lastVoice + i) % count];
            if (!voice.source) return nullptr; // the program ends
            if (voice.source->IsPlaying()) continue;
            _lastVoice = (_lastVoice + i) % count;
            return &voice;
        }
        if (!_data->isInterruptable) return nullptr;
        _lastVoice = (_lastVoice + 1) % count;
        return &_voices[_lastVoice];
    }

    const Handle<SampleEffectConfigurationData> _data;
    const Handle<SceneObject> _object;
    std::vector<Voice> _voices;
    int32_t _lastVoice = -1;
    std::optional<int32_t> _lastClip;
};

namespace {

class SampleEffect final : public ISoundEffect {
public:
    explicit SampleEffect(std::shared_ptr<AudioSourcePool> pool) : _pool(std::move(pool)) {}

    void Play(const Vector3& position) override {
        AudioSource* source = _pool->Take(nullptr, {});
        if (!source) return;
        source->Object().transform.position(position);
        source->Play();
    }

private:
    const std::shared_ptr<AudioSourcePool> _pool;
};

class SampleEffectInstance final : public ISoundEffectInstance {
public:
    explicit SampleEffectInstance(std::shared_ptr<AudioSourcePool> pool) : _pool(std::move(pool)) {}
    ~SampleEffectInstance() override { _pool->Release(this); }

    void Play(std::optional<int32_t> clipIndex) override {
        if (IsPlaying()) return;
        _pool->Release(this);
        AudioSource* source = _pool->Take(this, clipIndex);
        if (!source) return;
        source->Object().transform.position(_position);
        if (_volume) source->volume = *_volume;
        if (_pitch) source->pitch = *_pitch;
        source->Play();
    }
    void Stop() override { _pool->Release(this); }
    bool IsPlaying() const override {
        const AudioSource* source = _pool->Find(this);
        return source && source->IsPlaying();
    }

    void position(const Vector3& position) override {
        _position = position;
        if (AudioSource* source = _pool->Find(this)) source->Object().transform.position(position);
    }
    void volume(float volume) override {
        _volume = volume;
        if (AudioSource* source = _pool->Find(this)) source->volume = volume;
    }
    void pitch(float pitch) override {
        _pitch = pitch;
        if (AudioSource* source = _pool->Find(this)) source->pitch = pitch;
    }

private:
    const std::shared_ptr<AudioSourcePool> _pool;
    Vector3 _position;
    std::optional<float> _volume, _pitch; // none for the sound's own
};

} // namespace

std::shared_ptr<AudioSourcePool> SoundManagerImplementation::FindPool(const String& id) {
    if (const auto* pool = _pools.Find(id)) return *pool;
    const String* path = _assetPaths.Find(id);
    if (!path) {
        LOG(Info, "Sound Effect with '{0}' not found, potential NRE error.", id);
        return nullptr;
    }
    auto& data = Application::Get().GetAssets().Get<SampleEffectConfigurationData>(*path);
    return _pools.Add(id, std::make_shared<AudioSourcePool>(id, data));
}

std::shared_ptr<ISoundEffect> SoundManagerImplementation::GetEffect(String id) {
    auto pool = FindPool(id);
    return pool ? std::make_shared<SampleEffect>(std::move(pool)) : nullptr;
}

Async<std::shared_ptr<ISoundEffectInstance>> SoundManagerImplementation::GetEffectInstanceAsync(
    String id, CancellationToken token) {
    token.ThrowIfCancellationRequested();
    auto pool = FindPool(id);
    if (!pool) co_return nullptr;
    co_return std::make_shared<SampleEffectInstance>(std::move(pool));
}

} // namespace Kvd::SoundManager::Internals
