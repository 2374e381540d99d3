#pragma once
#include "SoundManager/Effects/SampleEffectConfigurationData.h"
#include "SoundManager/Sources/DuckingVolumeEffectImplementation.h"
#include "Types/Set.h"

namespace Kvd::SoundManager::Internals {

// Owns the pools of audio sources, the volumes of tags, and the cache of sound configurations.
class SoundManagerImplementation final : public EngineObject, public ISoundManager {
public:
    SoundManagerImplementation(
        std::shared_ptr<ISoundManagerConfiguration> config, std::shared_ptr<ISoundManagerLoader> loader);
    ~SoundManagerImplementation() override;

    using ISoundManager::PauseSoundSystem;
    using ISoundManager::ResumeSoundSystem;
    using ISoundManager::SetVolume;
    ISoundManagerConfiguration& configuration() const override { return *_configuration; }
    void Prefetch(const String& id) override;
    Async<> PrefetchAsync(String id) override;
    bool IsPrefetched(const String& id) override;
    std::shared_ptr<ISoundEffect> GetEffect(String id) override;
    std::shared_ptr<ISoundEffectInstance> GetEffectInstance(String id) override;
    Async<std::shared_ptr<ISoundEffectInstance>> GetEffectInstanceAsync(String id, CancellationToken token) override;
    void SetupListener(AudioListener& listener) override;
    float GetVolume(const String& tag) const override;
    void SetVolume(float value) override;
    void SetVolume(float value, const String& tag) override;
    void PauseSoundSystem(float fadeOutTime) override;
    void PauseSoundSystem(const String& tag, float fadeOutTime) override;
    void ResumeSoundSystem(float fadeInTime) override;
    void ResumeSoundSystem(const String& tag, float fadeInTime) override;
    void UnloadUnusedAssets() override;
    void Cleanup() override;

    // Pools of audio sources, for configurations and providers. GetSharedAudioSourcePool throws if there is no such
    // pool.
    AudioSourcePool& GetSharedAudioSourcePool(const String& id);
    AudioSourcePool& GetUniqueAudioSourcePool(int32_t size, bool allowInterruption, const String& displayedName);
    // Returns a pool of its own whose sources all belong to the owner.
    AudioSourcePool& GetAudioSourceList(
        int32_t size, const std::shared_ptr<IAudioSourceOwner>& owner, const String& displayedName);
    // Frees the configuration's resources now, unless the end of the current scene will.
    void OnAllConfigurationInstancesDisposed(SampleEffectConfigurationData& config);

    // Audio sources report here when they start, pause or stop.
    void OnPlay(AudioSourceWrapper& source);
    void OnStop(AudioSourceWrapper& source);
    void OnPause(AudioSourceWrapper& source);
    void OnInvokeDucking(AudioSourceWrapper& source) { _ducking.AddSender(source); }
    float GetDuckingVolumeEffectRatio(DuckingType duckingType) const;
    // Returns the product of their volumes. A tag that is not configured is logged once, and left out.
    float GetVolumeOfTags(const TagSet& tags);

    // The sound manager's tasks. They are cancelled when it is destroyed.
    TaskScope& GetTaskScope() const { return _tasks; }

private:
    using Sources = std::vector<AudioSourceWrapper*>;

    SampleEffectConfigurationData* FindCached(const String& id) const;
    SampleEffectConfigurationData* FindOrLoad(const String& id);
    Async<> LoadProviderAsync(String id);
    void LogNotFound(const String& id) const;
    void CreateSharedPools();
    void DestroyPools();
    void CreateDisposer();
    // Returns a copy, since pausing and stopping change the set.
    Sources ActiveSources();
    void ReconfigureActiveSources();

    const std::shared_ptr<ISoundManagerConfiguration> _configuration;
    const std::shared_ptr<ISoundManagerLoader> _loader;
    Map<String, Handle<SampleEffectConfigurationData>> _providers; // by sound id
    Map<String, Async<>> _loading;

    Map<String, float> _volumesByTags;
    Set<String> _pausedTags, _unknownTags;
    bool _isDirty = false; // the active sources must compute their volumes anew
    Sources _activeSources, _pausedSources;
    DuckingVolumeEffectImplementation _ducking;
    Disposable _duckingChanges;

    Map<String, std::unique_ptr<AudioSourcePool>> _sharedPools;
    std::vector<std::unique_ptr<AudioSourcePool>> _uniquePools;
    Handle<SceneObject> _poolDisposer;
    FrameCallback _update{[this] { ReconfigureActiveSources(); }};
    const PumpHandler _levelLoaded = std::make_shared<std::function<void()>>([this] { CreateDisposer(); });
    mutable TaskScope _tasks;
};

} // namespace Kvd::SoundManager::Internals
