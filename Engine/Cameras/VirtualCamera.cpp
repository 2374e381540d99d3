#include "Cameras/VirtualCamera.h"

#include "Types/Describe.h"

namespace Engine {

DESCRIBE(VirtualCamera, BASE(Component) FIELDS(priority, fieldOfView, nearClipPlane, farClipPlane, focusDistance))

static std::vector<VirtualCamera*> activeVirtualCameras;

VirtualCamera* VirtualCamera::Highest() {
    VirtualCamera* highest = nullptr;
    for (VirtualCamera* camera : activeVirtualCameras)
        if (!highest || camera->priority >= highest->priority) highest = camera;
    return highest;
}

void VirtualCamera::OnEnable() { activeVirtualCameras.push_back(this); }
void VirtualCamera::OnDisable() { std::erase(activeVirtualCameras, this); }

} // namespace Engine
