#pragma once
#include "Render/Sprite.h"
#include "Scene/SceneObject.h"

namespace Kvd::Mvvm {

// What all views share, as a service of the context.
struct MvvmSettings {
    // Least time between two clicks on any buttons, in seconds and in frames. A second click that comes sooner is
    // ignored.
    float buttonClickThrottleTime = 1.0f / 30;
    int32_t buttonClickThrottleFrames = 2;
    // The template for view models that have none, and the sprites for images whose sprite is missing.
    Handle<SceneObject> fallbackTemplate;
    Handle<Sprite> fallbackSprite;
};

} // namespace Kvd::Mvvm
