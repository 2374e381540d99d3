#include "Render/ShaderWarmUp.h"

#include "Render/CullingResults.h"
#include "Render/ForwardRenderer.h"
#include "Render/Rehearsal.h"
#include "Render/RenderQuality.h"
#include "Scene/Application.h"
#include "Types/Disposable.h"

#include <deque>

namespace Engine {

namespace {

std::deque<Handle<Material>> waiting;
// All that were waiting in this quality, by instance id. Another one has other programs.
Map<int32_t, Handle<Material>> known;
int32_t qualityOfKnown = -1;
bool isRehearsing = false;

Mesh& HiddenTriangle() {
    static Mesh triangle("Hidden");
    if (triangle.Version() > 0) return triangle;
    const Vertex outside{{2, 2, 2}};
    MeshData data{{outside, outside, outside}, {0, 1, 2}};
    triangle.Swap(data);
    triangle.Skin({.blendShapes = {{"", {}}}}); // some shaders read them
    return triangle;
}

// What shadows are drawn on has no colour, for which drivers compile other programs.
Texture& HiddenShadows() {
    static Texture shadows("Hidden shadows", 4, 4, TextureFormat::ShadowMap);
    return shadows;
}

} // namespace

static void DrawHidden(RenderDevice& device, Material& material) {
    if (!material.shader) return;
    CommandBuffer commands;
    commands.Add(CommandBuffer::SetTarget{});
    commands.Add(CommandBuffer::SetCamera{});
    RenderPipeline::Active().SetUpQuality(commands);
    std::vector<std::string_view> tags = RenderPipeline::Active().PassTags();
    for (const auto& feature : ForwardRenderer::Standard().features) // other pipelines run them, too
        if (feature && !feature->PassTag().empty()) tags.push_back(feature->PassTag());
    for (const std::string_view tag : tags)
        if (const int32_t pass = material.shader->FindPass(tag); pass >= 0) {
            const bool isShadow = tag == ShadowCasterTag;
            if (isShadow) commands.Add(CommandBuffer::SetTarget{.depth = &HiddenShadows()});
            commands.Add(CommandBuffer::DrawMesh{.mesh = &HiddenTriangle(), .material = &material, .pass = pass});
            if (isShadow) commands.Add(CommandBuffer::SetTarget{});
        }
    device.Execute(commands);
}

// Compiles their shaders on workers, while none of them is drawn.
static Async<> Rehearse(std::vector<Handle<Material>> materials) {
    isRehearsing = true;
    const Disposable end([] { isRehearsing = false; });
    Rehearsal rehearsal;
    for (const Handle<Material>& material : materials)
        if (material) DrawHidden(rehearsal, *material);
    co_await rehearsal.Draw();
}

Async<> ShaderWarmUp::Draw(std::vector<Handle<Material>> materials, CancellationToken token) {
    if (!RenderDevice::IsAnyOpen()) co_return;
    if (const int32_t level = QualityLevels::Level().value(); std::exchange(qualityOfKnown, level) != level)
        known.Clear();
    std::erase_if(materials, [](const auto& material) {
        return !material || bool(std::exchange(known.GetOrAdd(material->InstanceId()), material));
    });
    waiting.insert(waiting.end(), materials.begin(), materials.end());
    bool isRehearsed = false;
    // A program that draws none of its frames does not wait for ever.
    for (size_t remaining = waiting.size(); remaining > 0 && !waiting.empty(); remaining--) {
        // The driver's cache may have those of the start, but none of these. The first one shows it.
        if (RenderDevice::HasColdCache() && !std::exchange(isRehearsed, true)) co_await Rehearse(materials);
        co_await Application::Get().NextFrame(token);
    }
}

void ShaderWarmUp::DrawAgain(RenderDevice& device) {
    for (const auto& entry : known)
        if (entry.value) DrawHidden(device, *entry.value);
}

void ShaderWarmUp::DrawNext(RenderDevice& device) {
    if (waiting.empty() || isRehearsing) return;
    const Handle<Material> material = waiting.front();
    waiting.pop_front();
    if (!material) return;
    // For the screen itself, also while its picture is kept: what a rehearsal has compiled is for textures.
    const auto screen = std::exchange(device.screen, {}), screenDepth = std::exchange(device.screenDepth, {});
    DrawHidden(device, *material);
    device.screen = screen;
    device.screenDepth = screenDepth;
}

} // namespace Engine
