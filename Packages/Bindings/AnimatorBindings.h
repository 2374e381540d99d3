#pragma once
#include "Scene/Component.h"
#include "Scene/Event.h"

namespace Kvd::Mvvm {

// Passes the moments of a clip on: the clip's event "Callback" raises the event of this component.
class AnimatorCallback final : public Component {
public:
    Event<> onEvent;

    void Callback() { onEvent.OnNext(); }
};
DESCRIBED(AnimatorCallback)

// Passes on an event of an animation clip together with the event's argument.
template<class T> class AnimatorCallbackBase : public Component {
public:
    Event<T> onEvent;

    void Callback(const T& argument) { onEvent.OnNext(argument); }
};

// Not used by the game.
struct AnimatorCallbackBoolean final : AnimatorCallbackBase<bool> {};
DESCRIBED(AnimatorCallbackBoolean)
struct AnimatorCallbackInt final : AnimatorCallbackBase<int32_t> {};
DESCRIBED(AnimatorCallbackInt)
// Not used by the game.
struct AnimatorCallbackString final : AnimatorCallbackBase<String> {};
DESCRIBED(AnimatorCallbackString)

} // namespace Kvd::Mvvm
