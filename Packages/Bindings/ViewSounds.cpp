#include "Bindings/ViewSounds.h"

#include "Diagnostics/Log.h"

namespace Kvd::Mvvm {

using namespace SoundManager;

DESCRIBE(PlaySfxOnStart, BASE(StaticBindingBehaviour) FIELDS(sfxId, stopOnDisable))
DESCRIBE(PlaySfxOnAnimatorCallback, BASE(StaticBindingBehaviour) ACTIONS(PlaySfx))
DESCRIBE(PlaySfxOnAnimatorMappedEvent, BASE(StaticBindingBehaviour) FIELDS(sfxMap) ACTIONS(PlaySfx))

std::shared_ptr<IUISound> UISoundProvider::GetSound(const String& id) {
    struct Sound : IUISound {
        explicit Sound(std::shared_ptr<ISoundEffect> effect) : effect(std::move(effect)) {}
        void Play() override { effect->Play({}); }
        std::shared_ptr<ISoundEffect> effect;
    };
    auto effect = _soundManager->GetEffect(id);
    return effect ? std::make_shared<Sound>(std::move(effect)) : nullptr;
}

void ViewSounds::Play(const String& id) {
    const auto sounds = bindingContext() ? bindingContext()->Get<ISoundManager>() : nullptr;
    if (sounds) PlayWhenLoaded(sounds, id, WhileActive()).Detach();
}

Async<> ViewSounds::PlayWhenLoaded(std::shared_ptr<ISoundManager> sounds, String id, CancellationToken token) {
    std::shared_ptr<ISoundEffectInstance> made;
    if (!_sounds.Find(id)) made = co_await sounds->GetEffectInstanceAsync(id, token);
    if (token.IsCancellationRequested()) co_return;
    auto& sound = _sounds.GetOrAdd(id);
    if (!sound) sound = std::move(made);
    if (sound && !sound->IsPlaying()) sound->Play();
}

void ViewSounds::OnDisable() {
    StaticBindingBehaviour::OnDisable();
    for (const auto& [id, sound] : std::exchange(_sounds, {}))
        if (sound) sound->Stop();
}

void PlaySfxOnStart::OnBind() {
    if (stopOnDisable) return Play(sfxId);
    const auto sounds = bindingContext()->Get<ISoundManager>();
    if (const auto effect = sounds ? sounds->GetEffect(sfxId) : nullptr) effect->Play({});
}

void PlaySfxOnAnimatorMappedEvent::PlaySfx(const String& eventName) {
    if (const String* id = sfxMap.Find(eventName))
        Play(*id);
    else
        LOG(Warn, "No sfx found for {0}", eventName);
}

} // namespace Kvd::Mvvm
