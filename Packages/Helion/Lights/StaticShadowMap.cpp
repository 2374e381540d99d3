#include "Helion/Lights/StaticShadowMap.h"

#include "Helion/Frame/ShaderConstants.h"
#include "Scene/SceneObject.h"

namespace Kvd::Helion {

static CullingResults FindAllCasters() { return FindCasters({}, 1e5f, -1); }

// Returns the bounds of all static casters, in the space of a light.
static Aabb GetSceneProjectedBounds(const Quaternion& lightRotation) {
    Aabb bounds = Aabb::Empty();
    const CullingResults scene = FindAllCasters();
    for (const DrawItem& item : scene.Items()) {
        if (!item.isStatic) continue;
        for (const Vertex& vertex : item.mesh->Data().vertices)
            bounds.Add(lightRotation.Inverse() * item.toWorld.TransformPoint(vertex.position));
    }
    return bounds;
}

void StaticShadowMap::CalcData(const Light& light) {
    constexpr float near = 1; // the camera stands that far in front of the nearest caster
    if (_view) return;
    const Quaternion rotation = light.Object().transform.rotation();
    const Aabb bounds = GetSceneProjectedBounds(rotation);
    const Vector3 size = bounds.size();
    if (!(size.x > 0 && size.y > 0)) return;
    const Vector3 position = rotation * Vector3{bounds.center().x, bounds.center().y, bounds.min.z - near};
    _view = {Matrix::Place(position, rotation, {1, 1, -1}).Inverse(),
        Matrix::Orthographic({size.x, size.y}, near * 0.99f, (near + size.z) * 1.01f)};
}

void StaticShadowMap::Render(RenderContext& context) {
    if (!_view) { // shaders may still have the map of casters that are gone
        Matrix none;
        none.values.fill(0);
        return context.SetGlobal("_staticShadowMatrix", none);
    }
    if (std::exchange(_hasRender, true)) return;
    if (!_staticShadowRT.depth) _staticShadowRT = RTData::CreateShadowMap(context, "staticShadowMapRT", _size);
    const ProfilingScope scope(context, "StaticShadowMap");
    context.commands.Add(_staticShadowRT.AsTarget());
    context.commands.Add(CommandBuffer::Clear{.depth = 1});
    context.SetKeyword(ShaderConstants::PREVENT_SHADOW_PANCAKING, false);
    const CullingResults scene = FindAllCasters();
    _view->DrawCasters(context, scene, ObjectFilter::StaticOnly);
    context.Submit();
    context.SetGlobal("_staticShadowMap", Handle(_staticShadowRT.depth.get()));
    context.SetGlobal("_staticShadowMatrix", ClipToTexture({0, 0, 1, 1}) * _view->projection * _view->view);
}

} // namespace Kvd::Helion
