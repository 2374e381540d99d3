#include "Render/DrawScene.h"

#include "Render/Rehearsal.h"
#include "Render/RenderPipeline.h"
#include "Render/ShaderWarmUp.h"
#include "Scene/Application.h"
#include "Types/Disposable.h"

namespace Engine {

static bool isCompiling = false; // what the cameras show

static Areas DrawWithoutWarmUp(RenderDevice& device, CameraChoice choice) {
    std::vector<Camera*> cameras = Camera::All();
    if (choice == CameraChoice::OnTextures)
        std::erase_if(cameras, [](const Camera* camera) { return camera->DrawsOnScreen(); });
    const bool isFilled = device.screen && std::ranges::any_of(cameras, [](const Camera* camera) {
        return camera->type == CameraType::Base && camera->DrawsOnScreen() && camera->clearMode <= ClearMode::Color;
    });
    if (choice == CameraChoice::All && !isFilled) {
        CommandBuffer commands;
        commands.Add(CommandBuffer::SetTarget{});
        commands.Add(CommandBuffer::Clear{Color(), 1});
        device.Execute(commands);
    }
    return RenderPipeline::Active().Render(device, cameras);
}

// A screen that comes to rest clears only the part that has changed, for which the software renderer has a shader of
// its own.
static void ClearPart(RenderDevice& device) {
    Texture color("Hidden", 3, 3), depth("Hidden depth", 3, 3, TextureFormat::Depth);
    CommandBuffer commands;
    commands.Add(CommandBuffer::SetTarget{&color, &depth});
    commands.Add(CommandBuffer::SetClip{Rect{0, 0, 1, 1}});
    commands.Add(CommandBuffer::Clear{Color(), 1});
    device.Execute(commands);
}

Areas DrawCameras(RenderDevice& device, CameraChoice choice) {
    Areas changed = isCompiling ? Areas() : DrawWithoutWarmUp(device, choice);
    ShaderWarmUp::DrawNext(device);
    return changed;
}

Async<> CompileScene(RenderQuality quality) {
    if (!RenderDevice::CompilesSlowly()) co_return;
    constexpr size_t sizeOfShadows = 32 << 20; // with the other pictures that the first frame draws on
    if (quality.hasShadowMap) Surface::PrepareMemory(sizeOfShadows);
    Rehearsal rehearsal;
    const RenderQuality before = std::exchange(RenderQuality::Current(), quality);
    Guard([&] { DrawWithoutWarmUp(rehearsal, CameraChoice::All); });
    Guard([&] { ShaderWarmUp::DrawAgain(rehearsal); }); // what may come next, such as a blink
    RenderQuality::Current() = before;
    ClearPart(rehearsal);
    co_await rehearsal.Draw();
}

Async<> CompileFirstScene() {
    if (!RenderDevice::HasColdCache()) co_return;
    isCompiling = true;
    const Disposable end([] { isCompiling = false; });
    co_await Application::Get().NextFrame(); // its components start in that
    co_await CompileScene(RenderQuality::Current());
}

} // namespace Engine
