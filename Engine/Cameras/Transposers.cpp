#include "Cameras/Transposers.h"

#include "Cameras/VirtualCamera.h"
#include "Input/Input.h"
#include "Scene/SceneObject.h"
#include "Types/Describe.h"

namespace Engine {

DESCRIBE(OrbitalTransposer, BASE(Component) FIELDS(follow, followOffset, lookAtOffset, headingBias))
DESCRIBE(FramingTransposer, BASE(Component) FIELDS(follow, cameraDistance, screenX, screenY))

void OrbitalTransposer::LateUpdate() {
    if (!follow) return;
    const Vector3 offset = Quaternion::Euler({0, headingBias, 0}) * followOffset;
    Object().transform.position(follow->transform.position() + offset);
    Object().transform.rotation(Quaternion::LookRotation(lookAtOffset - offset));
}

void FramingTransposer::LateUpdate() {
    const auto* camera = Object().GetComponent<VirtualCamera>();
    if (!follow || !camera) return;
    const auto& screen = Input::Get().screen;
    const float height = 2 * cameraDistance * std::tan(camera->fieldOfView * std::numbers::pi_v<float> / 360);
    const float width = height * float(screen.width) / float(std::max(screen.height, 1));
    const Vector3 toTarget{(screenX - 0.5f) * width, (screenY - 0.5f) * height, cameraDistance};
    Object().transform.position(follow->transform.position() - Object().transform.rotation() * toTarget);
}

} // namespace Engine
