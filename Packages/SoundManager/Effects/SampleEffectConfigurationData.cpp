#include "SoundManager/Effects/SampleEffectConfigurationData.h"

#include "Diagnostics/Log.h"
#include "Files/ContentFile.h"
#include "Files/Files.h"
#include "Scene/AssetReader.h"
#include "Scene/Assets.h"
#include "SoundManager/Effects/SampleEffect.h"
#include "SoundManager/SoundManagerImplementation.h"
#include "Types/Describe.h"

namespace Kvd::SoundManager {

using namespace Internals;

DESCRIBE(SampleEffectConfigurationData, BASE(SampleEffectSettings))
static const AssetKind sampleEffectConfigurationDataKind{Tag<SampleEffectConfigurationData>()};

SampleEffectConfigurationData::SampleEffectConfigurationData(const String& path)
    : name(path.Substring(path.LastIndexOf("/") + 1)) {
    if (!Files::Exists(ContentFile(path + ".json"))) {
        ReadRecipe(name);
        return;
    }
    const AuthoredFile file = ReadContent(path);
    AssetReader(file).ReadInto(file.Root(), TypeOf<SampleEffectConfigurationData>(), this);
    if (const int32_t size = concurrencySettings.uniquePoolSize; size < 1 || size > 64)
        file.Fail(file.Root(), "A pool has 1 to 64 sources.");
}

void SampleEffectConfigurationData::Prefetch(ISoundManagerLoader& loader) {
    if (clip.IsLoaded()) return LOG(Warn, "Prefetch(), already prefetched sound = {0}", name);
    LOG(Info, "Prefetch(), sound = {0}", name);
    clip.LoadClips(loader);
}

void SampleEffectConfigurationData::WarnUnlessPrefetched() const {
    if (!clip.IsLoaded()) LOG(Warn, "Not prefetched sound: {0}", name);
}

std::shared_ptr<ISoundEffect> SampleEffectConfigurationData::GetEffect(
    SoundManagerImplementation& soundManager, ISoundManagerLoader& loader) {
    WarnUnlessPrefetched();
    clip.LoadClips(loader);
    return CreateEffect(soundManager);
}

Async<std::shared_ptr<ISoundEffect>> SampleEffectConfigurationData::GetEffectAsync(
    Handle<SoundManagerImplementation> soundManager, std::shared_ptr<ISoundManagerLoader> loader,
    CancellationToken token) {
    token.ThrowIfCancellationRequested();
    WarnUnlessPrefetched();
    co_await clip.LoadClipsAsync(loader, token);
    if (!soundManager) throw OperationCanceledException();
    co_return CreateEffect(*soundManager);
}

std::shared_ptr<ISoundEffect> SampleEffectConfigurationData::CreateEffect(SoundManagerImplementation& soundManager) {
    _soundManager = &soundManager;
    EnsureProvider();
    return SampleEffect::Create(*this);
}

// The manager's Cleanup destroys all pools, also those of sounds that still have instances.
void SampleEffectConfigurationData::EnsureProvider() {
    if (_sourceProvider && _sourceProvider->HasPool()) return;
    if (concurrencySettings.useUniquePool)
        _sourceProvider = std::make_unique<PooledSourceProvider>(*_soundManager, *this);
    else
        _sourceProvider = std::make_unique<SharedSourceProvider>(*_soundManager, *this);
}

void SampleEffectConfigurationData::ConfigureAudioSource(AudioSourceWrapper& wrapper) {
    wrapper.clipProvider = &clip;
    wrapper.loop = loop;
    wrapper.loopType = clip.isRandom() ? loopType : LoopType::OnlyFirstClip;
    ReconfigureAudioSource(wrapper);

    AudioSource& source = wrapper.source();
    source.output = output;
    source.pan = stereoPan;
    source.bypassesFilters = ignoreFilters;
    source.bypassListenerEffects = bypassListenerEffects;
    source.bypassReverbZones = bypassReverbZones;
    sound3DSettings.ApplyTo(source);
    for (const auto& filter : filters)
        if (filter) wrapper.AttachFilter(filter->GetFilter());
}

void SampleEffectConfigurationData::ReconfigureAudioSource(AudioSourceWrapper& wrapper) const {
    wrapper.tags = TagSet(tags);
    wrapper.source().pitch = pitch.GetValue();
    wrapper.volume(volume.GetValue());
    wrapper.position({});
}

bool SampleEffectConfigurationData::IsPlayAllowed() const {
    // The clock starts anew with a new pump, so the last play may seem to lie ahead.
    const bool hasTimePassed =
        !_lastPlayedTime || timingSettings.minInterval <= std::abs(RealGameTime() - *_lastPlayedTime);
    return hasTimePassed && (playProbability >= 1 || Random::Value() <= playProbability);
}

AudioSourceWrapper* SampleEffectConfigurationData::GetSource(std::shared_ptr<IAudioSourceOwner> owner) {
    if (!_soundManager || !IsPlayAllowed()) return nullptr;
    EnsureProvider();
    return _sourceProvider->GetSource(std::move(owner));
}

void SampleEffectConfigurationData::OnPlay() { _lastPlayedTime = RealGameTime(); }

void SampleEffectConfigurationData::ReleaseEffectReference(const std::shared_ptr<SampleEffectInstance>& instance) {
    std::erase_if(_disposedEffectList, [](const auto& disposed) { return disposed.expired(); });
    if (instance) _disposedEffectList.push_back(instance);
    if (--_effectRefCounter == 0 && _soundManager) _soundManager->OnAllConfigurationInstancesDisposed(*this);
}

void SampleEffectConfigurationData::FreeUnusedResources() {
    for (const auto& disposed : std::exchange(_disposedEffectList, {}))
        if (const auto instance = disposed.lock()) instance->OnDestroy();
    if (_effectRefCounter > 0) return;
    _sourceProvider = nullptr;
    clip.ReleaseResources();
}

} // namespace Kvd::SoundManager
