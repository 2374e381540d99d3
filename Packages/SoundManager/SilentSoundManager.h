#pragma once
#include "SoundManager/Configuration/SoundManagerConfiguration.h"
#include "SoundManager/ISoundManager.h"

namespace Kvd::SoundManager {

// Has no sounds, for silent matches. Not used by the game.
class SilentSoundManager : public ISoundManager {
public:
    ISoundManagerConfiguration& configuration() const override { return _configuration; }
    void Prefetch(const String&) override {}
    Async<> PrefetchAsync(String) override { co_return; }
    bool IsPrefetched(const String&) override { return true; }
    std::shared_ptr<ISoundEffect> GetEffect(String) override { return nullptr; }
    std::shared_ptr<ISoundEffectInstance> GetEffectInstance(String) override { return nullptr; }
    Async<std::shared_ptr<ISoundEffectInstance>> GetEffectInstanceAsync(String, CancellationToken) override {
        co_return nullptr;
    }
    void SetupListener(AudioListener&) override {}
    float GetVolume(const String&) const override { return 0; }
    void SetVolume(float) override {}
    void SetVolume(float, const String&) override {}
    void PauseSoundSystem(float) override {}
    void PauseSoundSystem(const String&, float) override {}
    void ResumeSoundSystem(float) override {}
    void ResumeSoundSystem(const String&, float) override {}
    void UnloadUnusedAssets() override {}
    void Cleanup() override {}

private:
    mutable SoundManagerConfiguration _configuration{SoundManagerConfigurationData()};
};

} // namespace Kvd::SoundManager
