#include "Utils/Animation/UnscaledTimeAnimation.h"

#include "Scene/Application.h"
#include "Types/Describe.h"

DESCRIBE(UnscaledTimeAnimation, BASE(Component) FIELDS(_animation, timeScale))

void UnscaledTimeAnimation::Awake() {
    if (!_animation) _animation = Object().GetComponent<Animation>();
}

void UnscaledTimeAnimation::Update() {
    const Time& time = Application::Get().GetTime();
    const float extra = time.unscaledDelta * timeScale - time.delta;
    if (_animation && _animation->IsPlaying() && extra > 1e-6f) _animation->Advance(extra);
}
