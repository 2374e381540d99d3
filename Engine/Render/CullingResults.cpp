#include "Render/CullingResults.h"

#include "Render/Renderer.h"
#include "Scene/SceneObject.h"
#include "Tasks/MainThread.h"

namespace Engine {

static bool HasLayer(int32_t mask, int32_t layer) { return mask >> (layer & 31) & 1; }

CullingResults::CullingResults(const Camera& camera, const ViewOptions& options)
    : CullingResults(camera.View(), camera.Projection(), camera.cullingMask, options) {}

CullingResults::CullingResults(
    const Matrix& view, const Matrix& projection, int32_t cullingMask, const ViewOptions& options)
    : options(options), view(view), projection(projection), cameraToWorld(view.Inverse()), frustum(projection * view) {
    for (Light* light : Light::All())
        if (HasLayer(cullingMask, light->Object().layer()) && light->intensity > 0 &&
            (options.hasRoomLights || !light->isBaked) &&
            (light->type == LightType::Directional || frustum.Touches(light->Position(), light->range)))
            lights.push_back(light);
    for (Renderer* renderer : Renderer::All())
        if (HasLayer(cullingMask, renderer->Object().layer())) Guard([&] { renderer->Submit(*this); });
    for (size_t i = 0; i < _batches.size(); i++) Guard([&] { _batches[i]->Finish(*this); });
}

void CullingResults::Add(const DrawItem& item) {
    if (!item.mesh || !item.material || !item.material->shader) return;
    if (!options.hasOnlyCasters || item.material->shader->FindPass(ShadowCasterTag) >= 0) _items.push_back(item);
}

void CullingResults::Draw(CommandBuffer& commands, const DrawSettings& settings) const {
    struct Chosen {
        std::tuple<int32_t, int32_t, float> order;
        const DrawItem* item;
        int32_t pass;
    };
    const std::string_view tag = settings.tag == ForwardTag ? options.litTag : settings.tag;
    std::vector<Chosen> chosen;
    for (const DrawItem& item : _items) {
        const Shader& shader = *item.material->shader;
        if (!HasLayer(settings.layerMask, item.layer)) continue;
        if (settings.objects == (item.isStatic ? ObjectFilter::DynamicOnly : ObjectFilter::StaticOnly)) continue;
        if (settings.frustum && !settings.frustum->Touches(item.center, item.radius)) continue;
        if (shader.queue < settings.minQueue || shader.queue > settings.maxQueue) continue;
        int32_t pass = shader.FindPass(tag);
        if (pass < 0 && tag != settings.tag) pass = shader.FindPass(settings.tag);
        const int32_t queue = item.isFirst && shader.queue <= LastOpaqueQueue ? 0 : shader.queue;
        if (pass >= 0)
            chosen.push_back(
                {{queue, item.sortingOrder, settings.isFarFirst ? -item.distance : item.distance}, &item, pass});
    }
    std::ranges::stable_sort(chosen, {}, &Chosen::order);
    for (const auto& [order, item, pass] : chosen)
        commands.Add(CommandBuffer::DrawMesh{item->mesh, settings.material ? settings.material : item->material,
            item->toWorld, item->part, settings.material ? settings.materialPass : pass,
            item->values ? item->values->Clone() : ShaderValues()});
}

} // namespace Engine
