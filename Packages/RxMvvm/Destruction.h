#pragma once
#include "Scene/SceneObject.h"

namespace Jub::RxMvvm {

// A component that removes its object in a way of its own, for instance after a last animation.
struct IDestruction {
    virtual void Destroy() = 0;

protected:
    ~IDestruction() = default;
};

// Leaves it to the first such component, if there is one.
inline void Destroy(SceneObject& object) {
    if (auto* own = object.GetComponent<IDestruction>())
        own->Destroy();
    else
        object.Destroy();
}

} // namespace Jub::RxMvvm
