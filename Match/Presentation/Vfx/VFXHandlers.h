#pragma once
#include "Core/Vfx/VFXHandlerAggregator.h"
#include "Types/Curve.h"
#include "Utils/Rendering/EffectsQuality.h"

namespace Kvd::Gameplay::VFXs {

// Destroys its object on devices whose effects quality is outside its range.
class BaseVFXHandler : public Component, public IVFXHandler {
public:
    EffectsQualityType minRequiredEffectsQuality = EffectsQualityType::Poor;
    EffectsQualityType maxRequiredEffectsQuality = EffectsQualityType::Fantastic;

    bool IsAvailable() const override;
    void SetActive(bool value) override;

protected:
    void Awake() override;
};
DESCRIBED(BaseVFXHandler)

// Fades a level in and out along curves of 0 to 1; without keys they are linear.
class FadingVFXHandler : public BaseVFXHandler, public IUpdate {
public:
    Curve activationAnimation, deactivationAnimation;
    float activationDuration = 0, deactivationDuration = 0; // seconds

    void Play() override;
    void Stop() override;

private:
    enum class State { None, Activating, Deactivating };

    void Update() override;

    State _state = State::None;
    float _time = 0;
};
DESCRIBED(FadingVFXHandler)

} // namespace Kvd::Gameplay::VFXs
