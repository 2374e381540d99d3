#pragma once
#include "Scene/Component.h"
#include "Types/List.h"

// The hit boxes of a character: its bones, and extra boxes attached to them. Not used by the game.
struct HitBoxBones final : Component {
    struct AdditionalBox {
        int32_t index = 0; // index of the bone
        String sticker;
        Handle<SceneObject> boxTransform;
    };

    List<Handle<SceneObject>> bones;
    List<AdditionalBox> additionalBoxes;
};
DESCRIBED(HitBoxBones)
DESCRIBED(HitBoxBones::AdditionalBox)
