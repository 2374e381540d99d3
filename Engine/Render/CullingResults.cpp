#include "Render/CullingResults.h"

#include "Render/Renderer.h"
#include "Scene/SceneObject.h"
#include "Tasks/MainThread.h"

namespace Engine {

static bool HasLayer(int32_t mask, int32_t layer) { return mask >> (layer & 31) & 1; }

CullingResults::CullingResults(const Camera& camera)
    : CullingResults(camera.View(), camera.Projection(), camera.cullingMask) {}

CullingResults::CullingResults(const Matrix& view, const Matrix& projection, int32_t cullingMask)
    : view(view), projection(projection), cameraToWorld(view.Inverse()), frustum(projection * view) {
    for (Light* light : Light::All())
        if (HasLayer(cullingMask, light->Object().layer()) && light->intensity > 0 &&
            (light->type == LightType::Directional || frustum.Touches(light->Position(), light->range)))
            lights.push_back(light);
    for (Renderer* renderer : Renderer::All())
        if (HasLayer(cullingMask, renderer->Object().layer())) Guard([&] { renderer->Submit(*this); });
    for (size_t i = 0; i < _batches.size(); i++) Guard([&] { _batches[i]->Finish(*this); });
}

void CullingResults::Add(const DrawItem& item) {
    if (item.mesh && item.material && item.material->shader) _items.push_back(item);
}

void CullingResults::Draw(CommandBuffer& commands, const DrawSettings& settings) const {
    struct Chosen {
        std::tuple<int32_t, int32_t, float> order;
        const DrawItem* item;
        int32_t pass;
    };
    std::vector<Chosen> chosen;
    for (const DrawItem& item : _items) {
        const Shader& shader = *item.material->shader;
        if (!HasLayer(settings.layerMask, item.layer)) continue;
        if (settings.objects == (item.isStatic ? ObjectFilter::DynamicOnly : ObjectFilter::StaticOnly)) continue;
        if (shader.queue < settings.minQueue || shader.queue > settings.maxQueue) continue;
        if (const int32_t pass = shader.FindPass(settings.tag); pass >= 0)
            chosen.push_back(
                {{shader.queue, item.sortingOrder, settings.isFarFirst ? -item.distance : item.distance}, &item, pass});
    }
    std::ranges::stable_sort(chosen, {}, &Chosen::order);
    for (const auto& [order, item, pass] : chosen)
        commands.Add(CommandBuffer::DrawMesh{item->mesh, settings.material ? settings.material : item->material,
            item->place, item->part, settings.material ? settings.materialPass : pass,
            item->values ? item->values->Clone() : ShaderValues()});
}

} // namespace Engine
