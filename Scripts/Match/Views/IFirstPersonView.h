#pragma once
#include "Types/String.h"

namespace Gameplay {

// The player's hands and weapon, as he sees them.
struct IFirstPersonView {
    virtual ~IFirstPersonView() = default;

    // Lays this material over them, or none; a regular one takes the place of their own.
    virtual void SetVfxMaterial(const String& name, bool isRegular) = 0;
};

} // namespace Gameplay
