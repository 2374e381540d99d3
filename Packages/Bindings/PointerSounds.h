#pragma once
#include "Bindings/SoundEffectContainer.h"
#include "Bindings/UIBindings.h"
#include "Ui/Events.h"

namespace Kvd::Mvvm {

struct IUISound {
    virtual ~IUISound() = default;
    virtual void Play() = 0;
};

// A service that has the sounds of views.
struct IUISoundProvider {
    virtual ~IUISoundProvider() = default;
    // Finds a sound by its id; nullptr when there is none.
    virtual std::shared_ptr<IUISound> GetSound(const String& id) = 0;
};

// The base of components that play a sound when the control of their object is used, unless that control is off.
class PlaySfxOnEventBase : public StaticBindingBehaviour {
public:
    // A sound of the sound manager, a container, or both.
    String sfxId;
    Handle<UiExt::SoundEffectContainer> _soundEffect;

protected:
    void Play();
    void OnDestroy() override { _player.Release(); }

private:
    UiExt::SoundEffectPlayer _player;
};
DESCRIBED(PlaySfxOnEventBase)

// A key that stands for a press plays it, too.
class PlaySfxOnPointerDown final : public PlaySfxOnEventBase, public IPointerDownHandler, public ISubmitHandler {
    void OnPointerDown(const PointerEvent& event) override {
        if (event.button == PointerButton::Left) Play();
    }
    void OnSubmit() override { Play(); }
};
DESCRIBED(PlaySfxOnPointerDown)

class PlaySfxOnPointerUp final : public PlaySfxOnEventBase, public IPointerUpHandler {
    void OnPointerUp(const PointerEvent& event) override {
        if (event.button == PointerButton::Left) Play();
    }
};
DESCRIBED(PlaySfxOnPointerUp)

} // namespace Kvd::Mvvm
