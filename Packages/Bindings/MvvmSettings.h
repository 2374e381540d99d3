#pragma once
#include "Render/Sprite.h"
#include "Scene/SceneObject.h"

namespace Kvd::Mvvm {

// What all views share, as a service of the context.
struct MvvmSettings {
    // Of two clicks on buttons that follow each other faster, the second one doesn't count: seconds and frames.
    float buttonClickThrottleTime = 1.0f / 30;
    int32_t buttonClickThrottleFrames = 2;
    // For what has no template of its own, and for a sprite that isn't there.
    Handle<SceneObject> fallbackTemplate;
    Handle<Sprite> fallbackSprite;
};

} // namespace Kvd::Mvvm
