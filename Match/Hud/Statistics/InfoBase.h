#pragma once
#include "Scene/SceneObject.h"

namespace Gameplay {

// A panel of the developer overlay.
struct InfoBase : Component {
    bool isActive() const { return Object().activeSelf(); }
    // Shows the panel if it has a reason to be shown.
    virtual void TryActivate() { TryDeactivate(); }
    void TryDeactivate() { Object().activeSelf(false); }
};

} // namespace Gameplay
