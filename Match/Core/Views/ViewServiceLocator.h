#pragma once
#include "Core/Contexts.h"

namespace Kvd::Features::Gameplay::View::Services {

// What views need besides the entity that they show.
struct ViewServiceLocator {
    // Once the HUD and the player are there.
    explicit ViewServiceLocator(Contexts& contexts);

    const Handle<Camera> hudCamera, envCamera;
};

} // namespace Kvd::Features::Gameplay::View::Services
