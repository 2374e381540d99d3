#pragma once
#include "SoundManager/Effects/SampleEffectConfigurationData.h"
#include "SoundManager/Timing/ScheduledAction.h"

namespace Kvd::SoundManager::Internals {

// What effects and instances share. They count as users of their configuration until the caller has released them;
// a source that they own keeps them alive beyond that.
class SampleSourceOwner : public IAudioSourceOwner, public std::enable_shared_from_this<SampleSourceOwner> {
public:
    explicit SampleSourceOwner(SampleEffectConfigurationData& configuration)
        : _configuration(&configuration), _duckingType(configuration.duckingSettings.duckingEffect) {}

    DuckingType duckingType() const override { return _duckingType; }

protected:
    const Handle<SampleEffectConfigurationData> _configuration;

private:
    const DuckingType _duckingType;
};

class SampleEffect final : public ISoundEffect, public SampleSourceOwner {
public:
    using SampleSourceOwner::SampleSourceOwner;
    // Releasing the last copy of the pointer disposes the effect.
    static std::shared_ptr<ISoundEffect> Create(SampleEffectConfigurationData& configuration);

    // Plays the sound at a position. Ducking starts only for a sound with a start delay.
    void Play(const Vector3& position) override;
    std::shared_ptr<ISoundEffectInstance> SpawnInstance() override;
};

class SampleEffectInstance final : public ISoundEffectInstance, public SampleSourceOwner {
public:
    explicit SampleEffectInstance(SampleEffectConfigurationData& configuration)
        : SampleSourceOwner(configuration), _tags(configuration.tags) {}
    // Releasing the last copy of the pointer disposes the instance.
    static std::shared_ptr<ISoundEffectInstance> Create(SampleEffectConfigurationData& configuration);

    // Takes a source at once. Without an index it starts after the configuration's delay.
    void Play(std::optional<int32_t> clipIndex) override;
    void Stop() override;
    bool IsPlaying() const override { return CheckSource() && _source->isPlaying() && !_source->isPlayingTail(); }
    bool IsOver() const override;
    bool loop() const override { return _configuration && _configuration->loop; }

    Vector3 position() const override { return _position; }
    void position(const Vector3& position) override;
    float volume() const override { return CheckSource() ? _source->volume() : _volume.value_or(0); }
    void volume(float volume) override;
    float pitch() const override { return CheckSource() ? _source->source().pitch : _pitch.value_or(0); }
    void pitch(float pitch) override;

    const TagSet& tags() const override { return _tags; }
    void AddTag(const String& tag) override;
    void RemoveTag(const String& tag) override;

    // Cancels what it has scheduled.
    void OnDestroy();

private:
    // Returns whether the source still belongs to this instance.
    bool CheckSource() const { return _source && _source->owner() == this; }
    // Gives the source what the caller has set.
    void UpdateSource();

    Handle<AudioSourceWrapper> _source;
    Vector3 _position;
    std::optional<float> _volume, _pitch; // none keeps what the configuration has drawn
    TagSet _tags;
    ScheduledAction _start, _ducking;
};

} // namespace Kvd::SoundManager::Internals
