#pragma once
#include "Render/Camera.h"
#include "Scene/SceneObject.h"

namespace Kvd::UiExt {

// Stands on the root of an object that an ImageRenderTexture shows.
class ImageRenderTextureData final : public Component {
public:
    Handle<Camera> objectCamera;
};
DESCRIBED(ImageRenderTextureData)

// Gives each previewed template a place of its own in the world, so that no preview's camera sees another preview.
namespace ImageRenderTextureSpaceManager {

// An axis-aligned box in world space.
struct Box {
    Vector3 min, max;

    void Encapsulate(Vector3 point);
};

struct Space {
    int32_t index;    // for FreeSpace
    Vector3 position; // for the instance
};

// Returns the template's own position if no space is taken, else one to the right (+X) of all that are.
Space AllocateSpace(const SceneObject& prefab);
void FreeSpace(int32_t index);
// Returns the box around the template's meshes, local lights and camera frustum.
Box CalculateBounds(const SceneObject& prefab);

} // namespace ImageRenderTextureSpaceManager

} // namespace Kvd::UiExt
