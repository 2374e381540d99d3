#pragma once
#include "Types/Handle.h"

namespace Engine {
class SceneObject;
}

namespace Gameplay {

// A bot as others see it.
struct IThirdPersonView {
    virtual ~IThirdPersonView() = default;

    // Where lightning strikes it.
    virtual Handle<SceneObject> ChainLightningNode() const = 0;
};

} // namespace Gameplay
