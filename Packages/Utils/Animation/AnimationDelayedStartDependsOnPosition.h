#pragma once
#include "Animation/Animation.h"

namespace Kvd {

class AnimationDelayedStartDependsOnPositionConfig final : public EngineObject {
public:
    AnimationDelayedStartDependsOnPositionConfig() = default;
    // Loads the configuration from a JSON file of these members; the path starts at the content folder.
    explicit AnimationDelayedStartDependsOnPositionConfig(const String& path);

    Vector2 screenDelayVector = {1, 1}; // the delay from the lower left corner of the screen to the others, in seconds
    float startDelay = 0;               // of all, in seconds
};
DESCRIBED(AnimationDelayedStartDependsOnPositionConfig)

// Starts an animation the later, the further its object is from the lower left corner of the screen, and in step with
// all others: a field of them starts as a sweep. Not used by the game.
class AnimationDelayedStartDependsOnPosition : public Component, public IUpdate {
public:
    Handle<Animation> animationToStart; // without one, that of its own object
    Handle<AnimationDelayedStartDependsOnPositionConfig> conf;

    void Update() override;

protected:
    void Start() override;

private:
    float Delay() const;

    bool _isStarted = false, _isTimeOffsetSet = false;
    float _timer = 0;
};
DESCRIBED(AnimationDelayedStartDependsOnPosition)

} // namespace Kvd
