#include "Render/DrawScene.h"

#include "Render/Renderer.h"
#include "Scene/Application.h"

namespace Engine {

namespace {

constexpr int32_t LastOpaqueQueue = 2500;

void DrawCamera(CommandBuffer& commands, const Camera& camera) {
    const bool isSolid = camera.type == CameraType::Base && camera.clearMode <= ClearMode::Color;
    if (camera.clearMode != ClearMode::Nothing)
        commands.Add(CommandBuffer::Clear{isSolid ? std::optional(camera.backgroundColor) : std::nullopt, 1});
    commands.Add(CommandBuffer::SetCamera{camera.View(), camera.Projection()});
    DrawSettings settings{.tag = "Forward", .cullingMask = camera.cullingMask, .maxQueue = LastOpaqueQueue};
    DrawRenderers(commands, camera, settings);
    settings.minQueue = std::exchange(settings.maxQueue, 5000) + 1;
    settings.isFarFirst = true;
    DrawRenderers(commands, camera, settings);
}

} // namespace

void DrawRenderers(CommandBuffer& commands, const Camera& camera, const DrawSettings& settings) {
    struct Item {
        std::tuple<int32_t, int32_t, float> order;
        const Renderer* renderer;
        Mesh* mesh;
        Material* material;
        int32_t part, pass;
    };
    std::vector<Item> items;
    const Matrix view = camera.View();
    for (Renderer* renderer : Renderer::All()) {
        const SceneObject& object = renderer->Object();
        if (!(settings.cullingMask >> object.layer() & 1)) continue;
        Mesh* mesh = renderer->GetMesh();
        if (!mesh) continue;
        const float distance = -view.TransformPoint(object.transform.position()).z;
        const size_t parts = std::min<size_t>(renderer->materials.size(), mesh->PartCount());
        for (size_t i = 0; i < parts; i++) {
            Material* material = renderer->materials[i].Get();
            if (!material || !material->shader) continue;
            const int32_t queue = material->shader->queue, pass = material->shader->FindPass(settings.tag);
            if (pass < 0 || queue < settings.minQueue || queue > settings.maxQueue) continue;
            const std::tuple order(queue, renderer->sortingOrder, settings.isFarFirst ? -distance : distance);
            items.push_back(settings.material
                                ? Item{order, renderer, mesh, settings.material, int32_t(i), settings.materialPass}
                                : Item{order, renderer, mesh, material, int32_t(i), pass});
        }
    }
    std::ranges::stable_sort(items, {}, &Item::order);
    for (const auto& [order, renderer, mesh, material, part, pass] : items)
        commands.Add(
            CommandBuffer::DrawMesh{mesh, material, renderer->MeshToWorld(), part, pass, renderer->values.Clone()});
}

void DrawCameras(RenderDevice& device) {
    std::vector<Camera*> cameras = Application::Get().FindComponents<Camera>();
    std::erase_if(
        cameras, [](const Camera* camera) { return !camera->IsActive() || camera->type != CameraType::Base; });
    std::ranges::stable_sort(cameras, {}, &Camera::depth);
    CommandBuffer commands;
    commands.Add(CommandBuffer::SetTarget{});
    commands.Add(CommandBuffer::Clear{Color(), 1});
    for (const Camera* camera : cameras) {
        commands.Add(CommandBuffer::SetTarget{camera->targetTexture, camera->targetDepth});
        DrawCamera(commands, *camera);
        for (const Handle<Camera>& overlay : camera->stack)
            if (overlay && overlay->IsActive()) DrawCamera(commands, *overlay);
    }
    device.Execute(commands);
}

} // namespace Engine
