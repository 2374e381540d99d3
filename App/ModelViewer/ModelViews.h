#pragma once
#include "Scene/SceneObject.h"

namespace Roomfall {

// The command line of show-model; its usage text explains the members.
struct ModelViewOptions {
    List<String> models, clips;
    int32_t frames = 8, detail = 0, quality = 0;
    std::optional<float> turn;
    String palette = "House";
    String pipeline, extra;
    List<String> steps = nullptr;
    bool isRoom = false, isScene = false;
    std::optional<Vector3> eye;
    Vector3 look;
    float fieldOfView = 60;
};

// Arranges the models and a camera below the root, and prints their sizes and triangle counts.
void BuildModelView(SceneObject& root, const ModelViewOptions& options);

} // namespace Roomfall
