#include "Render/DrawScene.h"

#include "Render/RenderPipeline.h"
#include "Render/ShaderWarmUp.h"
#include "Scene/Application.h"

namespace Engine {

Areas DrawCameras(RenderDevice& device, CameraChoice choice) {
    std::vector<Camera*> cameras = Application::Get().FindComponents<Camera>();
    std::erase_if(cameras, [&](const Camera* camera) {
        return !camera->IsActive() || (choice == CameraChoice::OnTextures && camera->DrawsOnScreen());
    });
    const bool isFilled = device.screen && std::ranges::any_of(cameras, [](const Camera* camera) {
        return camera->type == CameraType::Base && camera->DrawsOnScreen() && camera->clearMode <= ClearMode::Color;
    });
    if (choice == CameraChoice::All && !isFilled) {
        CommandBuffer commands;
        commands.Add(CommandBuffer::SetTarget{});
        commands.Add(CommandBuffer::Clear{Color(), 1});
        device.Execute(commands);
    }
    Areas changed = RenderPipeline::Active().Render(device, cameras);
    ShaderWarmUp::DrawNext(device);
    return changed;
}

} // namespace Engine
