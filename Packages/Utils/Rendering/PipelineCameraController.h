#pragma once
#include "Render/Camera.h"

namespace Utils {

// Owns the order in which the cameras of the game draw: the first is the base, the others draw over it. A camera that
// is destroyed leaves by itself.
class PipelineCameraController {
public:
    PipelineCameraController() = default;
    PipelineCameraController(const PipelineCameraController&) = delete;
    ~PipelineCameraController();

    int32_t camerasCount() const { return _cameras.Count(); }

    void SetBaseCamera(Camera& camera) { InsertCamera(camera, 0); }
    void InsertCamera(Camera& camera, int32_t index);
    void AddCameras(const List<Handle<Camera>>& cameras);
    // Replaces all cameras; an empty list changes nothing.
    void SetCameras(const List<Handle<Camera>>& newCameras);
    void RemoveCamera(Camera& camera);
    void RemoveCameras(const List<Handle<Camera>>& cameras);

private:
    void TakeOut(const Handle<Camera>& camera);
    void Rebuild();

    List<Handle<Camera>> _cameras;
};

// Stands beside each camera of a controller, to take it out when its object is destroyed.
class PipelineCameraDestroyComponent : public Component {
public:
    void Init(PipelineCameraController* controller) { _cameraController = controller; }

protected:
    void OnDestroy() override;

private:
    PipelineCameraController* _cameraController = nullptr;
};
DESCRIBED(PipelineCameraDestroyComponent)

} // namespace Utils
