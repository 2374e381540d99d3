#pragma once
#include "SoundManager/Effects/SampleEffectSettings.h"
#include "SoundManager/ISoundManager.h"
#include "SoundManager/Sources/AudioSourceProviders.h"

namespace Kvd::SoundManager {

namespace Internals {
class SampleEffectInstance;
}

// The asset of one sound id. It counts its effects and instances, and frees its clips and sources when it has none.
class SampleEffectConfigurationData final : public EngineObject, public SampleEffectSettings {
public:
    // Loads the settings from a JSON file in the content folder or, without such a file, from the recipe that the last
    // part of the path names.
    explicit SampleEffectConfigurationData(const String& path);
    // Stands in for one that can't be read: it is silent.
    SampleEffectConfigurationData() = default;

    String name;

    void Prefetch(Internals::ISoundManagerLoader& loader);
    // Makes the sound, loading its clips if need be. Throws if it names a shared pool that does not exist.
    std::shared_ptr<ISoundEffect> GetEffect(
        Internals::SoundManagerImplementation& soundManager, Internals::ISoundManagerLoader& loader);
    Async<std::shared_ptr<ISoundEffect>> GetEffectAsync(Handle<Internals::SoundManagerImplementation> soundManager,
        std::shared_ptr<Internals::ISoundManagerLoader> loader, CancellationToken token);
    // Cancels what disposed instances have scheduled and, without live ones, releases clips and sources.
    void FreeUnusedResources();

    // Sets up an audio source for this sound; providers call it once a source. ReconfigureAudioSource draws anew what
    // changes from play to play.
    void ConfigureAudioSource(Internals::AudioSourceWrapper& source);
    void ReconfigureAudioSource(Internals::AudioSourceWrapper& source) const;

    // Returns a source that is ready to play, or nullptr if the interval, the probability or the pool refuses the play.
    Internals::AudioSourceWrapper* GetSource(std::shared_ptr<Internals::IAudioSourceOwner> owner);
    void OnPlay();
    void AddEffectReference() { _effectRefCounter++; }
    void ReleaseEffectReference(const std::shared_ptr<Internals::SampleEffectInstance>& instance);

private:
    void WarnUnlessPrefetched() const;
    std::shared_ptr<ISoundEffect> CreateEffect(Internals::SoundManagerImplementation& soundManager);
    void EnsureProvider();
    bool IsPlayAllowed() const;

    Handle<Internals::SoundManagerImplementation> _soundManager;
    std::unique_ptr<Internals::IAudioSourceProvider> _sourceProvider;
    std::optional<double> _lastPlayedTime;
    int32_t _effectRefCounter = 0;
    std::vector<std::weak_ptr<Internals::SampleEffectInstance>> _disposedEffectList;
};
DESCRIBED(SampleEffectConfigurationData)

} // namespace Kvd::SoundManager
