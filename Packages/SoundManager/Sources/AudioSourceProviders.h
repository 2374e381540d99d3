#pragma once
#include "SoundManager/Sources/AudioSourcePool.h"

namespace Kvd::SoundManager {

class SampleEffectConfigurationData;

namespace Internals {

// Takes the sources of one sound from a pool, and prepares each one.
class IAudioSourceProvider {
public:
    virtual ~IAudioSourceProvider() = default;

    // Returns nullptr when the pool has none to give.
    virtual AudioSourceWrapper* GetSource(std::shared_ptr<IAudioSourceOwner> owner) = 0;
    // Returns false once the manager has destroyed the pool.
    bool HasPool() const { return bool(_sourcePool); }

protected:
    IAudioSourceProvider(AudioSourcePool& pool, SampleEffectConfigurationData& configuration)
        : _sourcePool(&pool), _configuration(configuration) {}

    const Handle<AudioSourcePool> _sourcePool;
    SampleEffectConfigurationData& _configuration; // which owns this
};

// Has a pool of its own, whose sources are configured once.
class PooledSourceProvider final : public IAudioSourceProvider {
public:
    PooledSourceProvider(SoundManagerImplementation& soundManager, SampleEffectConfigurationData& configuration);
    ~PooledSourceProvider() override;

    AudioSourceWrapper* GetSource(std::shared_ptr<IAudioSourceOwner> owner) override;
};

// Borrows from a shared pool, and configures each source anew.
class SharedSourceProvider final : public IAudioSourceProvider {
public:
    // Throws if there is no such pool.
    SharedSourceProvider(SoundManagerImplementation& soundManager, SampleEffectConfigurationData& configuration);

    AudioSourceWrapper* GetSource(std::shared_ptr<IAudioSourceOwner> owner) override;
};

} // namespace Internals
} // namespace Kvd::SoundManager
