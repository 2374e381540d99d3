#pragma once
#include "Scene/SceneObject.h"

namespace Gameplay::Animation {

// Where an object stood, so that a pooled view can put it back.
struct RestPose {
    explicit RestPose(SceneObject& object)
        : object(&object), parent(object.Parent()), position(object.transform.localPosition()),
          scale(object.transform.localScale()), rotation(object.transform.localRotation()), layer(object.layer()) {}

    void Restore() const {
        if (!object) return;
        if (parent && object->Parent() != parent.Get()) object->SetParent(parent.Get(), false);
        object->transform.localPosition(position);
        object->transform.localRotation(rotation);
        object->transform.localScale(scale);
        object->layer(layer);
    }

    Handle<SceneObject> object, parent;
    Vector3 position, scale;
    Quaternion rotation;
    int32_t layer;
};

} // namespace Gameplay::Animation
