#pragma once
#include "Types/String.h"
#include "Types/Vector.h"

namespace Gameplay {

// Where and how an object ejects its drops. Ranges are from x to y; unset ones use the defaults for all drops.
struct IDropItemInfo {
    virtual ~IDropItemInfo() = default;

    virtual Vector3 dropPosition() const = 0;
    virtual Vector3 dropForward() const = 0;
    virtual float horAngleMax() const = 0; // to either side
    virtual std::optional<Vector2> velocityMinMax() const = 0;
    virtual std::optional<Vector2> verAngleMinMax() const = 0;
    virtual String dropVfxName() const = 0; // empty for no effect
};

} // namespace Gameplay
