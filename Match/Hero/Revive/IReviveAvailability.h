#pragma once
#include "Core/Contexts.h"

namespace Gameplay {

// Says which revives the player can pay. A run whose scope has none offers no revive.
struct IReviveAvailability {
    virtual ~IReviveAvailability() = default;

    // Whether the subscription's revive can be offered, or the common or the super one can be paid or bought.
    virtual bool IsReviveAvailable(Contexts& contexts) = 0;
};

} // namespace Gameplay
