#pragma once
#include "Animation/Animation.h"

// Keeps the animation of its object going while game time is slow or stands still.
class UnscaledTimeAnimation : public Component, public IUpdate {
public:
    Handle<Animation> _animation; // without one, that of its own object
    float timeScale = 1;          // of real time

    void Update() override;

protected:
    void Awake() override;
};
DESCRIBED(UnscaledTimeAnimation)
