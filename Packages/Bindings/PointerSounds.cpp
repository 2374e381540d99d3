#include "Bindings/PointerSounds.h"

#include "Ui/Selectable.h"

namespace Kvd::Mvvm {

DESCRIBE(PointerSound, BASE(StaticBindingBehaviour) FIELDS(sfxId))
DESCRIBE(PlaySfxOnPointerDown, BASE(PointerSound))
DESCRIBE(PlaySfxOnPointerUp, BASE(PointerSound))

void PointerSound::Play() const {
    const auto sounds = bindingContext() ? bindingContext()->Get<IUISoundProvider>() : nullptr;
    const auto* control = Object().GetComponent<Selectable>();
    if (!sounds || (control && !control->interactable())) return;
    if (const auto sound = sounds->GetSound(sfxId)) sound->Play();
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
