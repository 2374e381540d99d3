#pragma once
#include "Types/Vector.h"

namespace Gameplay::VFXs::Lightning {

struct ILightningHandlerView {
    virtual ~ILightningHandlerView() = default;
    // Shows the bolts between two fixed points of the world, without an entity.
    virtual void Show(Vector3 start, Vector3 end) = 0;
};

} // namespace Gameplay::VFXs::Lightning
