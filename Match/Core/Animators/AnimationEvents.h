#pragma once
#include "Core/Animators/StateRelays.h"

namespace Gameplay {

// Subscribes to the states of an animator: to those whose SMBHands has a type, or to all with a CameraStateBehaviour.
// Not used by the game.
struct IAnimationEvents {
    using Callback = std::function<void()>;
    using StateCallback = std::function<void(Animator& animator, const AnimatorStateInfo& state, int32_t layer)>;

    virtual ~IAnimationEvents() = default;

    virtual Disposable SubscribeOnEnter(AnimationEventsType type, Callback callback) = 0;
    virtual Disposable SubscribeOnExit(AnimationEventsType type, Callback callback) = 0;
    virtual Disposable SubscribeOnUpdate(AnimationEventsType type, Callback callback) = 0;
    virtual Disposable SubscribeOnEnter(StateCallback callback) = 0;
    virtual Disposable SubscribeOnExit(StateCallback callback) = 0;
    virtual Disposable SubscribeOnUpdate(StateCallback callback) = 0;
};

// A subscription stays with the behaviours of the controller that the animator had when it was made. Not used by the
// game.
class AnimationEvents final : public Component, public IAnimationEvents {
public:
    Handle<Animator> _animator;

    Disposable SubscribeOnEnter(AnimationEventsType type, Callback callback) override;
    Disposable SubscribeOnExit(AnimationEventsType type, Callback callback) override;
    Disposable SubscribeOnUpdate(AnimationEventsType type, Callback callback) override;
    Disposable SubscribeOnEnter(StateCallback callback) override;
    Disposable SubscribeOnExit(StateCallback callback) override;
    Disposable SubscribeOnUpdate(StateCallback callback) override;

private:
    using Stream = const Subject<AnimatorStateEvent>& (StateRelay::*)() const;

    Disposable SubscribeToHands(Stream stream, AnimationEventsType type, const Callback& callback);
    Disposable SubscribeToCamera(Stream stream, const StateCallback& callback);
};
DESCRIBED(AnimationEvents)

} // namespace Gameplay
