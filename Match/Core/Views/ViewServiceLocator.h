#pragma once
#include "Core/Contexts.h"

namespace Kvd::Features::Gameplay::View::Services {

// The services that views use.
struct ViewServiceLocator {
    // Requires that the HUD and the player exist.
    explicit ViewServiceLocator(Contexts& contexts);

    const Handle<Camera> hudCamera, envCamera;
};

} // namespace Kvd::Features::Gameplay::View::Services
