#pragma once
#include "Animation/AnimationClip.h"
#include "Scene/Component.h"
#include "Streams/CompositeDisposable.h"

namespace Engine {

class AnimatedObject;

// Plays one clip on its object and those below it, after the updates of each frame. At the end of the clip everything
// stays as it then is; so it does when the clip is cut off because the component becomes inactive. Events reach the
// components of its object.
class Animation final : public Component {
public:
    Handle<AnimationClip> clip;
    bool playsAutomatically = true; // whenever it becomes active
    float speed = 1;
    double time = 0; // where it is, in seconds; goes on growing when the clip loops

    // Plays from the current time, while the component is active.
    void Play();
    void Rewind() { time = 0; }
    // Stops and rewinds, without changing the pose.
    void Stop();
    bool IsPlaying() const { return _isPlaying; }

    // Applies the pose at the current time, whether it is playing or not.
    void Sample();
    // Advances the clip by this many seconds at once.
    void Advance(float seconds);

private:
    void OnEnable() override;
    void OnDisable() override;

    bool _isPlaying = false;
    std::shared_ptr<AnimatedObject> _target;
    const AnimationClip* _targetClip = nullptr; // that it was found for
    Disposable _frames;
};
DESCRIBED(Animation)

} // namespace Engine
