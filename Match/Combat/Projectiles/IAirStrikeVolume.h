#pragma once
#include "Types/Vector.h"

namespace Gameplay {

// A box of the level, from corner to corner, into which missiles fall.
struct IAirStrikeVolume {
    virtual ~IAirStrikeVolume() = default;

    virtual Vector3 boxMin() const = 0;
    virtual Vector3 boxMax() const = 0;
};

} // namespace Gameplay
