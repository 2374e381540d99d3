#pragma once
#include "Core/Forward.h"

// How skills drive the hands that IFirstPersonView::SwitchToActionHands returns.
namespace Gameplay {

struct IFireTransformView {
    virtual ~IFireTransformView() = default;
    // Where strikes or flames start.
    virtual Handle<SceneObject> fireTransform() const = 0;
};

struct IKatanaHands {
    virtual ~IKatanaHands() = default;
    // Whether a second strike follows the first.
    virtual void SetComboAttack(bool value) = 0;
};

struct IFlamethrowerHands {
    virtual ~IFlamethrowerHands() = default;
    // Stretches the clips that draw and hide the flamethrower to these seconds.
    virtual void Init(float runUpDuration, float fadingDuration) = 0;
    virtual void Finish() = 0;
};

// The hands of the dying hero, with an effect over the screen.
struct IDeathHands {
    virtual ~IDeathHands() = default;
    virtual void effectActivity(bool value) = 0;
    virtual void Death() = 0;
    virtual void Revive() = 0;
    virtual void Stop() = 0;
};

} // namespace Gameplay
