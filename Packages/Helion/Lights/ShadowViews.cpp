#include "Helion/Lights/ShadowViews.h"

#include "Scene/SceneObject.h"

namespace Kvd::Helion {

static Matrix ViewFrom(Vector3 position, const Quaternion& rotation) {
    return Matrix::Place(position, rotation, {1, 1, -1}).Inverse();
}

static Matrix LocalProjection(const Light& light, float fieldOfView) {
    const float near = std::max(light.shadowNearPlane, 0.01f);
    return Matrix::Perspective(std::clamp(fieldOfView, 1.0f, 175.0f), 1, near, std::max(light.range, 2 * near));
}

ShadowView ShadowView::OfCascade(
    const Light& light, const CullingResults& camera, float near, float far, int32_t resolution) {
    constexpr float casterReach = 20; // in metres towards the light
    const Matrix clipToView = camera.projection.Inverse();
    const Vector3 center = {0, 0, -(near + far) / 2};
    const Vector3 corner = clipToView.ProjectPoint({1, 1, camera.projection.ProjectPoint({0, 0, -far}).z});
    const float radius = std::max(Distance(corner, center), 0.01f), texel = 2 * radius / std::max(resolution, 1);

    const Quaternion rotation = light.Object().transform.rotation();
    const Vector3 local = rotation.Inverse() * camera.cameraToWorld.TransformPoint(center);
    const Vector3 world =
        rotation * Vector3{std::round(local.x / texel) * texel, std::round(local.y / texel) * texel, local.z};
    return {ViewFrom(world, rotation),
        Matrix::Orthographic({2 * radius, 2 * radius}, -radius - casterReach - light.shadowNearPlane, radius),
        {world.x, world.y, world.z, radius * radius}};
}

ShadowView ShadowView::OfSpot(const Light& light) {
    return {ViewFrom(light.Position(), light.Object().transform.rotation()), LocalProjection(light, light.spotAngle)};
}

ShadowView ShadowView::OfCubeFace(const Light& light, int32_t face, float fieldOfViewBias) {
    constexpr Vector3 angles[] = {{0, 90, 0}, {0, -90, 0}, {-90, 0, 0}, {90, 0, 0}, {0, 0, 0}, {0, 180, 0}};
    return {ViewFrom(light.Position(), Quaternion::Euler(angles[face])), LocalProjection(light, 90 + fieldOfViewBias)};
}

void ShadowView::DrawCasters(RenderContext& context, const CullingResults& casters, ObjectFilter filter) const {
    const Frustum frustum(projection * view);
    context.commands.Add(CommandBuffer::SetCamera{view, projection});
    casters.Draw(context.commands, {.tag = ShadowCasterTag, .objects = filter, .frustum = &frustum});
}

CullingResults FindCasters(Vector3 center, float reach, int32_t layerMask) {
    return {ViewFrom(center, {}), Matrix::Orthographic({2 * reach, 2 * reach}, -reach, reach), layerMask,
        {.hasOnlyCasters = true}};
}

bool HasShadowCasters(const Light& light, const CullingResults& casters, ObjectFilter filter) {
    const ShadowView cone = ShadowView::OfSpot(light);
    const Frustum frustum(cone.projection * cone.view);
    return std::ranges::any_of(casters.Items(), [&](const DrawItem& item) {
        if (filter == (item.isStatic ? ObjectFilter::DynamicOnly : ObjectFilter::StaticOnly)) return false;
        if (light.type == LightType::Spot) return frustum.Touches(item.center, item.radius);
        return light.type == LightType::Directional ||
               Distance(item.center, light.Position()) < light.range + item.radius;
    });
}

Matrix ClipToTexture(const Rect& area) {
    return Matrix::Place({area.Center().x, area.Center().y, 0}, {}, {area.width / 2, area.height / 2, 1});
}

} // namespace Kvd::Helion
