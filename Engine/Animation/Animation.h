#pragma once
#include "Animation/AnimationClip.h"
#include "Scene/Component.h"
#include "Streams/CompositeDisposable.h"

namespace Engine {

class AnimatedObject;

// Plays one clip on its object and those below it, after the updates of each frame. At the end of the clip everything
// stays as it then is. Events reach the components of its object.
class Animation final : public Component {
public:
    Handle<AnimationClip> clip;
    bool playsAutomatically = true; // whenever it becomes active
    float speed = 1;
    float time = 0; // where in the clip it is, in seconds

    // From where it is; only while it is active.
    void Play();
    void Rewind() { time = 0; }
    // Also rewinds. Everything stays as it is.
    void Stop();
    bool IsPlaying() const { return _isPlaying; }

    // Shows at once where it is, whether it plays or not.
    void Sample();

private:
    void OnEnable() override;
    void OnDisable() override { Stop(); }
    void Update(float delta);

    bool _isPlaying = false;
    std::shared_ptr<const AnimatedObject> _target;
    const AnimationClip* _targetClip = nullptr; // that it was found for
    Disposable _frames;
};
DESCRIBED(Animation)

} // namespace Engine
