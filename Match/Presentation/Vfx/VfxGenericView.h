#pragma once
#include "Core/Views/LinkedView.h"

namespace Kvd::Features::Gameplay::Vfx::Presentation {

// A component beside a VfxGenericView that can keep the effect from playing.
struct IVfxPlayCondition {
    virtual ~IVfxPlayCondition() = default;
    virtual bool CanPlay() = 0;
};

// The base of ordinary effects: places the object as its entity says, plays it, and keeps it for a while afterwards.
class VfxGenericView : public LinkedView<VfxEntity>, public Game::View::IDeactivateAsyncView {
public:
    float duration = 1; // seconds for which the object stays after its entity has gone

    void Activate() override;
    void PostActivate() override;
    Async<> DeactivateAsync() override;

    virtual void Play() {}
    virtual void Stop() {}
    virtual void StopImmediate() {}

protected:
    void Awake() override;

private:
    float _countdown = 0;
    Quaternion _rotation; // as authored
    std::vector<IVfxPlayCondition*> _conditions;
};
DESCRIBED(VfxGenericView)

} // namespace Kvd::Features::Gameplay::Vfx::Presentation
