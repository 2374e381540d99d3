#include "Bindings/SoundEffectContainer.h"

#include "Scene/Application.h"
#include "Scene/AssetReader.h"
#include "Types/Describe.h"
#include "Types/Random.h"

namespace Kvd::UiExt {

DESCRIBE(RandomizedFloat, FIELDS(_isRandom, _minValue, _maxValue))
DESCRIBE(SoundEffectContainer, FIELDS(_output, _elements, _volume))
static const AssetKind soundEffectContainerKind{Tag<SoundEffectContainer>()};

float RandomizedFloat::GetValue() const { return _isRandom ? Random::Range(_minValue, _maxValue) : _maxValue; }

SoundEffectContainer::SoundEffectContainer(const String& path) {
    const AuthoredFile file = ReadContent(path);
    AssetReader(file).ReadInto(file.Root(), TypeOf<SoundEffectContainer>(), this);
}

void SoundEffectPlayer::Play(const SoundEffectContainer& container) {
    if (container._elements.IsEmpty()) return;
    const Handle<AudioClip>& clip = container._elements[Random::Range(0, container._elements.Count())];
    if (!clip) return;
    Application& application = Application::Get();
    if (!_audioSource)
        _audioSource = &application.LastingScene().Add("UISoundEffectPlayer").AddComponent<AudioSource>();
    _audioSource->output = container._output;
    _audioSource->PlayOneShot(*clip, container._volume.GetValue());
    _playEndTime = std::max(_playEndTime, application.GetTime().unscaled + clip->Length());
}

static Async<> DestroyPlayerAfter(Handle<SceneObject> player, double seconds) {
    co_await Application::Get().DelayUnscaled(seconds);
    if (player) player->Destroy();
}

void SoundEffectPlayer::Release() {
    constexpr double shortestDelay = 0.2;
    if (const Handle<AudioSource> source = std::exchange(_audioSource, {}))
        DestroyPlayerAfter(
            &source->Object(), std::max(_playEndTime - Application::Get().GetTime().unscaled, shortestDelay))
            .Detach();
}

} // namespace Kvd::UiExt
