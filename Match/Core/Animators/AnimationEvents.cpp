#include "Core/Animators/AnimationEvents.h"

#include "Types/Describe.h"

namespace Gameplay {

DESCRIBE(AnimationEvents, BASE(Component) FIELDS(_animator))

Disposable AnimationEvents::SubscribeOnEnter(AnimationEventsType type, Callback callback) {
    return SubscribeToHands(&StateRelay::onStateEnter, type, callback);
}

Disposable AnimationEvents::SubscribeOnExit(AnimationEventsType type, Callback callback) {
    return SubscribeToHands(&StateRelay::onStateExit, type, callback);
}

Disposable AnimationEvents::SubscribeOnUpdate(AnimationEventsType type, Callback callback) {
    return SubscribeToHands(&StateRelay::onStateUpdate, type, callback);
}

Disposable AnimationEvents::SubscribeOnEnter(StateCallback callback) {
    return SubscribeToCamera(&StateRelay::onStateEnter, callback);
}

Disposable AnimationEvents::SubscribeOnExit(StateCallback callback) {
    return SubscribeToCamera(&StateRelay::onStateExit, callback);
}

Disposable AnimationEvents::SubscribeOnUpdate(StateCallback callback) {
    return SubscribeToCamera(&StateRelay::onStateUpdate, callback);
}

Disposable AnimationEvents::SubscribeToHands(Stream stream, AnimationEventsType type, const Callback& callback) {
    const auto all = std::make_shared<CompositeDisposable>();
    for (const SMBHands* relay : _animator->FindBehaviours<SMBHands>())
        if (relay->type == type)
            all->Add((relay->*stream)().Subscribe([callback](const AnimatorStateEvent&) { callback(); }));
    return Disposable([all] { all->Dispose(); });
}

Disposable AnimationEvents::SubscribeToCamera(Stream stream, const StateCallback& callback) {
    const auto all = std::make_shared<CompositeDisposable>();
    for (const CameraStateBehaviour* relay : _animator->FindBehaviours<CameraStateBehaviour>())
        all->Add((relay->*stream)().Subscribe([callback](const AnimatorStateEvent& event) {
            callback(*event.animator, event.stateInfo, event.layerIndex);
        }));
    return Disposable([all] { all->Dispose(); });
}

} // namespace Gameplay
