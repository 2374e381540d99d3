#include "Bindings/PointerSounds.h"

#include "Ui/Selectable.h"

namespace Kvd::Mvvm {

DESCRIBE(PlaySfxOnAnimatorCallback, BASE(StaticBindingBehaviour) ACTIONS(PlaySfx))
DESCRIBE(PointerSound, BASE(StaticBindingBehaviour) FIELDS(sfxId))
DESCRIBE(PlaySfxOnPointerDown, BASE(PointerSound))
DESCRIBE(PlaySfxOnPointerUp, BASE(PointerSound))

void SoundBehaviour::Play(const String& id) const {
    const auto sounds = bindingContext() ? bindingContext()->Get<IUISoundProvider>() : nullptr;
    if (const auto sound = sounds ? sounds->GetSound(id) : nullptr) sound->Play();
}

void PointerSound::Play() const {
    const auto* control = Object().GetComponent<Selectable>();
    if (!control || control->interactable()) SoundBehaviour::Play(sfxId);
}

namespace Bindings {

template<class TControl> struct SfxIdBinding : ControlBinding<TControl, String> {
    void Set(const String& value) override { this->target->sfxId = value; }
};
struct PlaySfxOnPointerDownSfxIdBinding final : SfxIdBinding<PlaySfxOnPointerDown> {};
DESCRIBE(PlaySfxOnPointerDownSfxIdBinding, BASE(BindingElement) FIELDS(target))
struct PlaySfxOnPointerUpSfxIdBinding final : SfxIdBinding<PlaySfxOnPointerUp> {};
DESCRIBE(PlaySfxOnPointerUpSfxIdBinding, BASE(BindingElement) FIELDS(target))

} // namespace Bindings
} // namespace Kvd::Mvvm
