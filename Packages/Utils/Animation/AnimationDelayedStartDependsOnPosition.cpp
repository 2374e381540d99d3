#include "Utils/Animation/AnimationDelayedStartDependsOnPosition.h"

#include "Input/Input.h"
#include "Scene/Application.h"
#include "Scene/AssetReader.h"
#include "Types/Describe.h"

namespace Kvd {

DESCRIBE(AnimationDelayedStartDependsOnPositionConfig, FIELDS(screenDelayVector, startDelay))
DESCRIBE(AnimationDelayedStartDependsOnPosition, BASE(Component) FIELDS(animationToStart, conf))
static const AssetKind animationDelayedStartDependsOnPositionConfigKind{
    Tag<AnimationDelayedStartDependsOnPositionConfig>()};

AnimationDelayedStartDependsOnPositionConfig::AnimationDelayedStartDependsOnPositionConfig(const String& path) {
    const AuthoredFile file = ReadContent(path);
    AssetReader(file).ReadInto(file.Root(), TypeOf<AnimationDelayedStartDependsOnPositionConfig>(), this);
}

void AnimationDelayedStartDependsOnPosition::Start() {
    if (!animationToStart) animationToStart = Object().GetComponent<Animation>();
    animationToStart->Stop();
}

float AnimationDelayedStartDependsOnPosition::Delay() const {
    // What stands on a canvas has its place in pixels of the screen.
    const Screen& screen = Input::Get().screen;
    const Vector3 position = Object().transform.position();
    const Vector2 part = {position.x / std::max(screen.width, 1), position.y / std::max(screen.height, 1)};
    return Length(part * conf->screenDelayVector) + conf->startDelay;
}

void AnimationDelayedStartDependsOnPosition::Update() {
    if (_isStarted) return;
    const Time& time = Application::Get().GetTime();
    const float delay = Delay(), length = animationToStart->clip ? animationToStart->clip->length : 0;
    if (!std::exchange(_isTimeOffsetSet, true) && length > 0) {
        // The place in the cycle that all of them are in, or the last time before the delay when that was.
        _timer = static_cast<float>(std::fmod(time.scaled - time.sceneStart, length));
        if (delay < _timer) _timer -= std::ceil((_timer - delay) / length) * length;
    }
    _timer += time.delta;
    if (delay > _timer) return;
    _isStarted = true;
    animationToStart->Play();
}

} // namespace Kvd
