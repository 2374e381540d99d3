#include "Utils/Rendering/PipelineCameraController.h"

#include "Scene/SceneObject.h"
#include "Types/Describe.h"

namespace Utils {

DESCRIBE(PipelineCameraDestroyComponent, BASE(Component))

namespace {

void SetController(const Handle<Camera>& camera, PipelineCameraController* controller) {
    if (!camera) return;
    SceneObject& object = camera->Object();
    auto* component = object.GetComponent<PipelineCameraDestroyComponent>();
    (component ? *component : object.AddComponent<PipelineCameraDestroyComponent>()).Init(controller);
}

} // namespace

void PipelineCameraDestroyComponent::OnDestroy() {
    if (auto* camera = _cameraController ? Object().GetComponent<Camera>() : nullptr)
        _cameraController->RemoveCamera(*camera);
}

PipelineCameraController::~PipelineCameraController() {
    for (const Handle<Camera>& camera : _cameras) SetController(camera, nullptr);
}

void PipelineCameraController::InsertCamera(Camera& camera, int32_t index) {
    _cameras.Insert(index, &camera);
    Rebuild();
}

void PipelineCameraController::AddCameras(const List<Handle<Camera>>& cameras) {
    _cameras.AddRange(cameras);
    Rebuild();
}

void PipelineCameraController::SetCameras(const List<Handle<Camera>>& newCameras) {
    if (newCameras.IsEmpty()) return;
    for (const Handle<Camera>& camera : _cameras) SetController(camera, nullptr);
    _cameras = newCameras.Clone();
    Rebuild();
}

void PipelineCameraController::RemoveCamera(Camera& camera) {
    TakeOut(&camera);
    Rebuild();
}

void PipelineCameraController::RemoveCameras(const List<Handle<Camera>>& cameras) {
    for (const Handle<Camera>& camera : cameras) TakeOut(camera);
    Rebuild();
}

void PipelineCameraController::TakeOut(const Handle<Camera>& camera) {
    if (!_cameras.Remove(camera) || !camera) return;
    SetController(camera, nullptr);
    if (camera->type != CameraType::Base) return;
    camera->stack.Clear();
    camera->type = CameraType::Overlay;
}

void PipelineCameraController::Rebuild() {
    _cameras.RemoveIf([](const Handle<Camera>& camera) { return !camera; }); // those that were destroyed while inactive
    for (const Handle<Camera>& camera : _cameras) {
        camera->type = &camera == _cameras.begin() ? CameraType::Base : CameraType::Overlay;
        camera->stack.Clear();
        SetController(camera, this);
    }
    for (int32_t i = 1; i < _cameras.Count(); i++) _cameras[0]->stack.Add(_cameras[i]);
}

} // namespace Utils
