#pragma once
#include "Scene/Component.h"

namespace Kvd::Gameplay::VFXs {

// An effect that stays on its object and is switched on, off or to a level.
struct IVFXHandler {
    virtual ~IVFXHandler() = default;

    virtual void Play() = 0;
    virtual void Stop() = 0;
    virtual void SetActive(bool value) = 0;
    virtual void Evaluate(float time) = 0;
    // Whether the effects quality of this device has it.
    virtual bool IsAvailable() const = 0;
};

// Drives all available handlers on its object and on the active objects below it.
struct VFXHandlerAggregator final : Component {
    // Collects the handlers. It runs by itself when the object wakes, unless it has run before.
    void Init();

    void Play() const;
    void Stop() const;
    void SetActive(bool value) const;
    void Evaluate(float time) const;

private:
    void Awake() override;

    std::vector<Handle<IVFXHandler>> _vfxHandlers;
    bool _initialized = false;
};
DESCRIBED(VFXHandlerAggregator)

// Keeps objects hidden until the match starts, and then plays their effects.
class ActivateGameObjectsAtGameplayStart final : public Component {
public:
    List<Handle<SceneObject>> gameObjects;

    void Activate() const;

private:
    void Awake() override;
};
DESCRIBED(ActivateGameObjectsAtGameplayStart)

} // namespace Kvd::Gameplay::VFXs

using Kvd::Gameplay::VFXs::VFXHandlerAggregator;
