#include "SoundManager/SoundManagerImplementation.h"

#include "Audio/AudioListener.h"
#include "Diagnostics/Log.h"
#include "Scene/Application.h"
#include "Types/Numbers.h"

namespace Kvd::SoundManager::Internals {

namespace {

// Frees unused sounds when its scene ends.
struct AudioPoolDisposer final : Component {
    explicit AudioPoolDisposer(SoundManagerImplementation& soundManager) : soundManager(&soundManager) {}
    void OnDestroy() override {
        if (soundManager) soundManager->UnloadUnusedAssets();
    }

    const Handle<SoundManagerImplementation> soundManager;
};

} // namespace

SoundManagerImplementation::SoundManagerImplementation(
    std::shared_ptr<ISoundManagerConfiguration> config, std::shared_ptr<ISoundManagerLoader> loader)
    : _configuration(std::move(config)), _loader(std::move(loader)), _ducking(*_configuration) {
    for (const String& tag : _configuration->GetAvailableTags()) _volumesByTags.Add(tag, 1);
    _duckingChanges = _ducking.OnVolumeEffectRatioChanged.Subscribe([this] { _isDirty = true; });
    CreateSharedPools();
    _update.Start();
    UpdatePump::Instance().levelLoadedEvent.AddHandler(_levelLoaded);
    CreateDisposer();
}

SoundManagerImplementation::~SoundManagerImplementation() {
    _tasks.End();
    if (_poolDisposer) _poolDisposer->DestroyNow();
    _sharedPools.Clear();
    _uniquePools.clear();
    UpdatePump::Destroy();
}

SampleEffectConfigurationData* SoundManagerImplementation::FindCached(const String& id) const {
    const auto* cached = _providers.Find(id);
    return cached ? cached->Get() : nullptr;
}

SampleEffectConfigurationData* SoundManagerImplementation::FindOrLoad(const String& id) {
    if (auto* cached = FindCached(id)) return cached;
    const String path = _configuration->GetConfigurationAssetPath(id);
    auto* loaded = path == nullptr ? nullptr : _loader->Load<SampleEffectConfigurationData>(path);
    if (loaded) _providers.Set(id, loaded);
    return loaded;
}

void SoundManagerImplementation::LogNotFound(const String& id) const {
    LOG(Info, "Sound Effect with '{0}' not found, potential NRE error.", id);
}

void SoundManagerImplementation::Prefetch(const String& id) {
    if (auto* sound = FindOrLoad(id))
        sound->Prefetch(*_loader);
    else
        LOG(Warn, "SoundManager: Asset found asset: {0}", id);
}

// A sound that is in use stays loaded when Cleanup forgets it.
bool SoundManagerImplementation::IsPrefetched(const String& id) {
    const auto* sound = FindOrLoad(id);
    return sound && sound->clip.IsLoaded();
}

std::shared_ptr<ISoundEffect> SoundManagerImplementation::GetEffect(String id) {
    if (auto* sound = FindOrLoad(id)) return sound->GetEffect(*this, *_loader);
    LogNotFound(id);
    return nullptr;
}

std::shared_ptr<ISoundEffectInstance> SoundManagerImplementation::GetEffectInstance(String id) {
    const auto effect = GetEffect(id);
    return effect ? effect->SpawnInstance() : nullptr;
}

Async<> SoundManagerImplementation::PrefetchAsync(String id) {
    if (const auto* cached = FindCached(id); cached && cached->clip.IsLoaded()) co_return;
    const Async<>* running = _loading.Find(id);
    const Async<> load = running && !running->IsCompleted() ? *running : _loading.Set(id, LoadProviderAsync(id));
    co_await load;
}

// All callers that wait for the id share this load, so none of them may cancel it.
Async<> SoundManagerImplementation::LoadProviderAsync(String id) {
    const String path = _configuration->GetConfigurationAssetPath(id);
    if (path == nullptr) co_return;
    const Handle<SampleEffectConfigurationData> sound =
        co_await _loader->LoadAsync<SampleEffectConfigurationData>(path, {});
    if (sound) co_await sound->clip.LoadClipsAsync(_loader, {});
    if (sound && !FindCached(id)) _providers.Set(id, sound);
}

Async<std::shared_ptr<ISoundEffectInstance>> SoundManagerImplementation::GetEffectInstanceAsync(
    String id, CancellationToken token) {
    co_await PrefetchAsync(id);
    token.ThrowIfCancellationRequested();
    SampleEffectConfigurationData* sound = FindCached(id);
    if (!sound) {
        LogNotFound(id);
        co_return nullptr;
    }
    const auto effect = co_await sound->GetEffectAsync(this, _loader, token);
    token.ThrowIfCancellationRequested();
    co_return effect->SpawnInstance();
}

void SoundManagerImplementation::SetupListener(AudioListener& listener) { listener.enabled(true); }

float SoundManagerImplementation::GetVolume(const String& tag) const {
    if (const float* volume = _volumesByTags.Find(tag)) return *volume;
    throw KeyNotFoundException(Format("SoundManager config does not contain \"{0}\" tag.", tag));
}

float SoundManagerImplementation::GetVolumeOfTags(const TagSet& tags) {
    float product = 1;
    for (const String& tag : tags) {
        if (const float* volume = _volumesByTags.Find(tag))
            product *= *volume;
        else if (_unknownTags.Add(tag))
            LOG(Error, "SoundManager config does not contain \"{0}\" tag.", tag);
    }
    return product;
}

void SoundManagerImplementation::SetVolume(float value) {
    for (const String& tag : _configuration->GetAvailableTags()) SetVolume(value, tag);
}

void SoundManagerImplementation::SetVolume(float value, const String& tag) {
    _isDirty |= GetVolume(tag) != Clamp01(value);
    _volumesByTags.Set(tag, Clamp01(value));
}

float SoundManagerImplementation::GetDuckingVolumeEffectRatio(DuckingType duckingType) const {
    return duckingType == DuckingType::Enabled ? _ducking.volumeEffectRatio() : 1;
}

SoundManagerImplementation::Sources SoundManagerImplementation::ActiveSources() {
    std::erase_if(_activeSources, [](const AudioSourceWrapper* source) { return !source->isPlaying(); });
    return _activeSources;
}

void SoundManagerImplementation::ReconfigureActiveSources() {
    if (!std::exchange(_isDirty, false)) return;
    for (AudioSourceWrapper* source : ActiveSources()) source->UpdateSourceVolume();
}

void SoundManagerImplementation::OnStop(AudioSourceWrapper& source) {
    std::erase(_activeSources, &source);
    std::erase(_pausedSources, &source);
}

void SoundManagerImplementation::OnPlay(AudioSourceWrapper& source) {
    OnStop(source);
    _activeSources.push_back(&source);
}

void SoundManagerImplementation::OnPause(AudioSourceWrapper& source) {
    OnStop(source);
    _pausedSources.push_back(&source);
}

void SoundManagerImplementation::PauseSoundSystem(float fadeOutTime) {
    for (AudioSourceWrapper* source : ActiveSources()) source->Pause(fadeOutTime);
    for (const String& tag : _configuration->GetAvailableTags()) _pausedTags.Add(tag);
}

void SoundManagerImplementation::PauseSoundSystem(const String& tag, float fadeOutTime) {
    for (AudioSourceWrapper* source : ActiveSources())
        if (source->tags.Contains(tag)) source->Pause(fadeOutTime);
    _pausedTags.Add(tag);
}

void SoundManagerImplementation::ResumeSoundSystem(float fadeInTime) {
    _pausedTags.Clear();
    for (AudioSourceWrapper* source : Sources(_pausedSources)) source->Play(fadeInTime, 0);
}

void SoundManagerImplementation::ResumeSoundSystem(const String& tag, float fadeInTime) {
    _pausedTags.Remove(tag);
    const auto isPaused = [&](const String& own) { return _pausedTags.Contains(own); };
    for (AudioSourceWrapper* source : Sources(_pausedSources))
        if (source->tags.Contains(tag) && std::ranges::none_of(source->tags, isPaused)) source->Play(fadeInTime, 0);
}

void SoundManagerImplementation::CreateSharedPools() {
    for (const String& id : _configuration->GetSharedPoolsList())
        _sharedPools.Set(id, std::make_unique<AudioSourcePool>(_configuration->GetSharedPoolSize(id), "_" + id, *this));
}

AudioSourcePool& SoundManagerImplementation::GetSharedAudioSourcePool(const String& id) {
    if (const auto* pool = _sharedPools.Find(id)) return **pool;
    throw Exception(Format("Shared Pool {0} does not exist", id));
}

AudioSourcePool& SoundManagerImplementation::GetUniqueAudioSourcePool(
    int32_t size, bool allowInterruption, const String& displayedName) {
    return *_uniquePools.emplace_back(std::make_unique<AudioSourcePool>(size, displayedName, *this, allowInterruption));
}

AudioSourcePool& SoundManagerImplementation::GetAudioSourceList(
    int32_t size, const std::shared_ptr<IAudioSourceOwner>& owner, const String& displayedName) {
    AudioSourcePool& pool = GetUniqueAudioSourcePool(size, true, displayedName);
    for (const auto& source : pool.Sources()) source->ResetSource(owner);
    return pool;
}

// A pool that still sounds waits for the next pass, so that the end of a scene cuts no click and no fade.
void SoundManagerImplementation::DestroyPools() {
    std::erase_if(_uniquePools, [](const std::unique_ptr<AudioSourcePool>& pool) {
        return pool->toDispose() && std::ranges::none_of(pool->Sources(), [](const auto& source) {
            return source->isPlaying() && (!source->loop || source->isPlayingTail());
        });
    });
}

void SoundManagerImplementation::CreateDisposer() {
    if (_poolDisposer) return;
    _poolDisposer = &Application::Get().ActiveScene().Add("ZZZ_AudioPoolDisposer");
    _poolDisposer->AddComponent<AudioPoolDisposer>(*this);
}

void SoundManagerImplementation::OnAllConfigurationInstancesDisposed(SampleEffectConfigurationData& config) {
    if (_poolDisposer) return;
    config.FreeUnusedResources();
    DestroyPools();
}

void SoundManagerImplementation::UnloadUnusedAssets() {
    for (const auto& [id, sound] : _providers)
        if (sound) sound->FreeUnusedResources();
    DestroyPools();
}

void SoundManagerImplementation::Cleanup() {
    _sharedPools.Clear(); // a source stops when it is destroyed
    _uniquePools.clear();
    UnloadUnusedAssets();
    _providers.Clear();
    _loading.Clear();
    CreateSharedPools();
}

} // namespace Kvd::SoundManager::Internals
