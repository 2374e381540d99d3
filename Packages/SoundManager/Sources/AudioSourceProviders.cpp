#include "SoundManager/Sources/AudioSourceProviders.h"

#include "SoundManager/Effects/SampleEffectConfigurationData.h"
#include "SoundManager/SoundManagerImplementation.h"

namespace Kvd::SoundManager::Internals {

PooledSourceProvider::PooledSourceProvider(
    SoundManagerImplementation& soundManager, SampleEffectConfigurationData& configuration)
    : IAudioSourceProvider(soundManager.GetUniqueAudioSourcePool(configuration.concurrencySettings.uniquePoolSize,
                               configuration.concurrencySettings.isInterruptable, configuration.name),
          configuration) {
    for (const auto& source : _sourcePool->Sources()) configuration.ConfigureAudioSource(*source);
}

PooledSourceProvider::~PooledSourceProvider() {
    if (_sourcePool) _sourcePool->Dispose();
}

AudioSourceWrapper* PooledSourceProvider::GetSource(std::shared_ptr<IAudioSourceOwner> owner) {
    AudioSourceWrapper* source = _sourcePool ? _sourcePool->GetNextAudioSource(std::move(owner)) : nullptr;
    if (source) _configuration.ReconfigureAudioSource(*source);
    return source;
}

SharedSourceProvider::SharedSourceProvider(
    SoundManagerImplementation& soundManager, SampleEffectConfigurationData& configuration)
    : IAudioSourceProvider(
          soundManager.GetSharedAudioSourcePool(configuration.concurrencySettings.sharedPoolID), configuration) {}

AudioSourceWrapper* SharedSourceProvider::GetSource(std::shared_ptr<IAudioSourceOwner> owner) {
    AudioSourceWrapper* source = _sourcePool ? _sourcePool->GetNextAudioSource(std::move(owner)) : nullptr;
    if (!source) return nullptr;
    source->ClearFilters();
    _configuration.ConfigureAudioSource(*source);
    return source;
}

} // namespace Kvd::SoundManager::Internals
