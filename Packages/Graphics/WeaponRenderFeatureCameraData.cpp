#include "Graphics/WeaponRenderFeatureCameraData.h"

#include "Render/Camera.h"
#include "Scene/SceneObject.h"
#include "Types/Describe.h"

namespace Kvd::Qel::Graphics {

DESCRIBE(WeaponRenderFeatureCameraData,
    BASE(Component) PROPERTIES(fov, near, far, effectMaterial, regularOverrideMaterial, drawOverridenTransparents))

Vector3 WeaponRenderFeatureCameraData::TransformWorldPosition(Vector3 position) const {
    const Camera* camera = Object().GetComponent<Camera>();
    if (!camera) return position;
    // The two projections differ only in how they scale x and y of the view space.
    const auto zoom = [](float degrees) { return Matrix::Perspective(degrees, 1, 1, 2).At(1, 1); };
    const float scale = zoom(_fov) / zoom(camera->fieldOfView);
    const Matrix view = camera->View();
    return view.Inverse().TransformPoint(view.TransformPoint(position) * Vector3{scale, scale, 1});
}

} // namespace Kvd::Qel::Graphics
