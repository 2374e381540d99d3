#pragma once
#include "Types/Type.h"

namespace Engine {

class AnimationClip;
class Animator;

// A name of an animator's parameter, state or tag, as a number: the hash of its text.
struct AnimatorName {
    AnimatorName(int32_t hash) : hash(hash) {}
    AnimatorName(const String& name) : AnimatorName(name.View()) {}
    template<TextLike T> AnimatorName(const T& name) : hash(static_cast<int32_t>(HashBytes(name))) {}

    friend bool operator==(AnimatorName, AnimatorName) = default;

    int32_t hash;
};

// A state that an animator is in.
struct AnimatorStateInfo {
    int32_t path = 0, name = 0, tag = 0; // hashes of "Layer.Machine.State", of "State" and of its tag
    const AnimationClip* clip = nullptr; // that it plays, if any
    float time = 0;                      // in passes through the clip; grows past 1 when it loops
    float length = 0;                    // of a pass in seconds, without regard to the parameter that sets its speed
    bool loops = false;
};

// A script on a state or machine of a controller. Each animator has its own copy, whose callbacks may change the
// animator.
class StateBehaviour {
public:
    virtual ~StateBehaviour() = default;

    // A state is entered when the transition to it begins, and left when the one away from it ends, or when the one to
    // it is cut short.
    virtual void StateEntered(Animator&, const AnimatorStateInfo&, int32_t /*layer*/) {}
    virtual void StateUpdated(Animator&, const AnimatorStateInfo&, int32_t /*layer*/) {}
    virtual void StateLeft(Animator&, const AnimatorStateInfo&, int32_t /*layer*/) {}
    // A machine is entered with the first of its states, and left with the last.
    virtual void MachineEntered(Animator&) {}
    virtual void MachineLeft(Animator&) {}

private:
    friend class AnimatorPlayback;

    bool _isInside = false; // entered and not left yet
};
DESCRIBED(StateBehaviour)

} // namespace Engine
