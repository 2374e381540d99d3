#pragma once
#include "Bindings/PointerSounds.h"
#include "SoundManager/ISoundManager.h"

namespace Kvd::Mvvm {

// The sounds of pointers, from the game's sounds.
class UISoundProvider final : public IUISoundProvider {
public:
    explicit UISoundProvider(std::shared_ptr<SoundManager::ISoundManager> soundManager)
        : _soundManager(std::move(soundManager)) {}

    std::shared_ptr<IUISound> GetSound(const String& id) override;

private:
    std::shared_ptr<SoundManager::ISoundManager> _soundManager;
};

// Plays sounds that end with it: as soon as it is not active any more.
class ViewSounds : public StaticBindingBehaviour {
protected:
    // One that is still playing goes on. Nothing happens while the view is not bound.
    void Play(const String& id);
    void OnDisable() override;

private:
    Async<> PlayWhenLoaded(std::shared_ptr<SoundManager::ISoundManager> sounds, String id, CancellationToken token);

    Map<String, std::shared_ptr<SoundManager::ISoundEffectInstance>> _sounds;
};

// Plays a sound when its view is bound.
class PlaySfxOnStart final : public ViewSounds {
public:
    String sfxId;
    bool stopOnDisable = false; // otherwise it is played to its end

private:
    void OnBind() override;
};
DESCRIBED(PlaySfxOnStart)

// Plays what the clips of its object call for, by the event "PlaySfx" with the id of the sound.
class PlaySfxOnAnimatorCallback final : public ViewSounds {
public:
    void PlaySfx(const String& sfxId) { Play(sfxId); }
};
DESCRIBED(PlaySfxOnAnimatorCallback)

// Plays sounds for animation clips whose events have names of their own, which a map translates to sound ids. Not used
// by the game.
class PlaySfxOnAnimatorMappedEvent final : public ViewSounds {
public:
    Map<String, String> sfxMap; // the ids of the sounds by the names

    void PlaySfx(const String& eventName);
};
DESCRIBED(PlaySfxOnAnimatorMappedEvent)

} // namespace Kvd::Mvvm
