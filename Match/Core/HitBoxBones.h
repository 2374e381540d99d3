#pragma once
#include "Scene/Component.h"
#include "Types/List.h"

// Where a character can be hit: its bones, and boxes that are added to them.
struct HitBoxBones final : Component {
    struct AdditionalBox {
        int32_t index = 0; // of the bone
        String sticker;
        Handle<SceneObject> boxTransform;
    };

    List<Handle<SceneObject>> bones;
    List<AdditionalBox> additionalBoxes;
};
DESCRIBED(HitBoxBones)
DESCRIBED(HitBoxBones::AdditionalBox)
