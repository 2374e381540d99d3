#include "Render/DrawScene.h"

#include "Render/RenderPipeline.h"
#include "Render/ShaderWarmUp.h"
#include "Scene/Application.h"

namespace Engine {

void DrawCameras(RenderDevice& device) {
    std::vector<Camera*> cameras = Application::Get().FindComponents<Camera>();
    std::erase_if(cameras, [](const Camera* camera) { return !camera->IsActive(); });
    CommandBuffer commands;
    commands.Add(CommandBuffer::SetTarget{});
    commands.Add(CommandBuffer::Clear{Color(), 1});
    device.Execute(commands);
    RenderPipeline::Active().Render(device, cameras);
    ShaderWarmUp::DrawNext(device);
}

} // namespace Engine
