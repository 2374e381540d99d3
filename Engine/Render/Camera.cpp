#include "Render/Camera.h"

#include "Input/Input.h"
#include "Scene/SceneObject.h"
#include "Types/Describe.h"

namespace Engine {

DESCRIBE(CameraType, VALUES(Base, Overlay))
DESCRIBE(ClearMode, VALUES(Skybox, Color, Depth, Nothing))
DESCRIBE(Camera,
    BASE(Component) FIELDS(type, stack, depth, clearMode, backgroundColor, cullingMask, fieldOfView, isOrthographic,
        orthographicSize, nearClipPlane, farClipPlane, focusDistance, showsStandingFigures, targetTexture, targetDepth))

static std::vector<Camera*> activeCameras;

const std::vector<Camera*>& Camera::All() { return activeCameras; }
void Camera::OnEnable() { activeCameras.push_back(this); }
void Camera::OnDisable() { std::erase(activeCameras, this); }

Vector2 Camera::PixelSize() const {
    if (targetTexture) return {float(targetTexture->width), float(targetTexture->height)};
    const Screen& screen = Input::Get().screen;
    return {float(std::max(screen.width, 1)), float(std::max(screen.height, 1))};
}

Matrix Camera::View() const {
    const Transform& transform = Object().transform;
    // The world's Z axis goes into the picture, a view's comes out of it.
    return Matrix::Place({}, {}, {1, 1, -1}) *
           Matrix::Place(transform.position(), transform.rotation(), {1, 1, 1}).Inverse();
}

Matrix Camera::Projection() const {
    if (!isOrthographic) return Matrix::Perspective(fieldOfView, Aspect(), nearClipPlane, farClipPlane);
    return Matrix::Orthographic(Vector2{Aspect(), 1} * (2 * orthographicSize), nearClipPlane, farClipPlane);
}

Vector3 Camera::WorldToViewport(Vector3 point) const {
    const Vector3 inView = View().TransformPoint(point);
    const Vector3 projected = Projection().ProjectPoint(inView);
    return {projected.x / 2 + 0.5f, projected.y / 2 + 0.5f, -inView.z};
}

Vector3 Camera::ViewportToWorld(Vector3 point) const {
    const Matrix projection = Projection();
    const float depth = projection.ProjectPoint({0, 0, -point.z}).z;
    const Vector3 inView = projection.Inverse().ProjectPoint({point.x * 2 - 1, point.y * 2 - 1, depth});
    return View().Inverse().TransformPoint(inView);
}

Vector3 Camera::WorldToScreen(Vector3 point) const {
    return WorldToViewport(point) * Vector3{PixelSize().x, PixelSize().y, 1};
}

Vector3 Camera::ScreenToWorld(Vector3 point) const {
    return ViewportToWorld({point.x / PixelSize().x, point.y / PixelSize().y, point.z});
}

} // namespace Engine
