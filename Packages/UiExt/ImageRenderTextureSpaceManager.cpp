#include "UiExt/ImageRenderTextureSpaceManager.h"

#include "Render/Light.h"
#include "Render/Renderer.h"
#include "Types/Describe.h"

namespace Kvd::UiExt {

DESCRIBE(ImageRenderTextureData, BASE(Component) FIELDS(objectCamera))

namespace ImageRenderTextureSpaceManager {

static std::vector<std::optional<Box>> prefabBoundsByIndex;

void Box::Encapsulate(Vector3 point) {
    min = {std::min(min.x, point.x), std::min(min.y, point.y), std::min(min.z, point.z)};
    max = {std::max(max.x, point.x), std::max(max.y, point.y), std::max(max.z, point.z)};
}

// The corners stay in the camera's own space: only their extent matters for the spacing.
static void EncapsulateFrustum(Box& box, const Camera& camera) {
    for (const float distance : {camera.farClipPlane, camera.nearClipPlane}) {
        const float halfHeight = camera.isOrthographic
                                     ? camera.orthographicSize
                                     : distance * std::tan(camera.fieldOfView * std::numbers::pi_v<float> / 360);
        const float aspect = camera.Aspect(), halfWidth = halfHeight * (std::isfinite(aspect) ? aspect : 1);
        box.Encapsulate({-halfWidth, -halfHeight, distance});
        box.Encapsulate({halfWidth, halfHeight, distance});
    }
}

Box CalculateBounds(const SceneObject& prefab) {
    Box box{prefab.transform.position(), prefab.transform.position()};
    for (Renderer* renderer : prefab.GetComponentsInChildren<Renderer>(true)) {
        box.Encapsulate(renderer->Object().transform.position());
        const Matrix toWorld = renderer->MeshToWorld();
        if (const Mesh* mesh = renderer->GetMesh())
            for (const Vertex& vertex : mesh->Data().vertices) box.Encapsulate(toWorld.TransformPoint(vertex.position));
    }
    for (const Light* light : prefab.GetComponentsInChildren<Light>(true)) {
        if (light->type == LightType::Directional) continue;
        const Matrix& toWorld = light->Object().transform.LocalToWorld();
        const Vector3 half = Vector3{Length(toWorld.Column(0)), Length(toWorld.Column(1)), Length(toWorld.Column(2))} *
                             (light->range / 2);
        box.Encapsulate(light->Position() - half);
        box.Encapsulate(light->Position() + half);
    }
    if (const auto* data = prefab.GetComponent<ImageRenderTextureData>(); data && data->objectCamera)
        EncapsulateFrustum(box, *data->objectCamera);
    return box;
}

Space AllocateSpace(const SceneObject& prefab) {
    Box box = CalculateBounds(prefab);
    std::optional<float> right;
    for (const std::optional<Box>& taken : prefabBoundsByIndex)
        if (taken) right = std::max(right.value_or(0), taken->max.x);
    const Vector3 shift{right ? *right - box.min.x : 0, 0, 0};
    const size_t index =
        std::ranges::find_if(prefabBoundsByIndex, [](const auto& slot) { return !slot; }) - prefabBoundsByIndex.begin();
    if (index == prefabBoundsByIndex.size()) prefabBoundsByIndex.emplace_back();
    prefabBoundsByIndex[index] = Box{box.min + shift, box.max + shift};
    return {static_cast<int32_t>(index), prefab.transform.position() + shift};
}

void FreeSpace(int32_t index) { prefabBoundsByIndex.at(index).reset(); }

} // namespace ImageRenderTextureSpaceManager

} // namespace Kvd::UiExt
