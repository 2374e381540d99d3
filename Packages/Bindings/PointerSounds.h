#pragma once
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
    // nullptr when there is none.
    virtual std::shared_ptr<IUISound> GetSound(const String& id) = 0;
};

// Plays a sound when its object is pressed or let go, unless that is a control that is off.
class PointerSound : public StaticBindingBehaviour {
public:
    String sfxId;

protected:
    void Play() const;
};
DESCRIBED(PointerSound)

class PlaySfxOnPointerDown final : public PointerSound, public IPointerDownHandler {
    void OnPointerDown(const PointerEvent&) override { Play(); }
};
DESCRIBED(PlaySfxOnPointerDown)

class PlaySfxOnPointerUp final : public PointerSound, public IPointerUpHandler {
    void OnPointerUp(const PointerEvent&) override { Play(); }
};
DESCRIBED(PlaySfxOnPointerUp)

} // namespace Kvd::Mvvm
