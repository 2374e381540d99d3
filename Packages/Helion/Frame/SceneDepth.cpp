#include "Helion/Frame/SceneDepth.h"

#include "Helion/Frame/ShaderConstants.h"

namespace Kvd::Helion {

void SceneDepth::RenderDepth(RenderContext& context, const CullingResults& visible) {
    if (!_sceneDepthRT.depth)
        _sceneDepthRT = RTData::CreateShadowMap(context, "sceneDepthRT", SCENE_DEPTH_TEXTURE_SIZE);
    const ProfilingScope scope(context, "SceneDepth");
    context.commands.Add(_sceneDepthRT.AsTarget());
    context.commands.Add(CommandBuffer::Clear{.depth = 1});
    context.commands.Add(CommandBuffer::SetCamera{visible.view, visible.projection});
    context.DrawAll(visible, RenderQueueType::Opaque, nullptr, -1);
    context.SetGlobal(ShaderConstants::SAVED_DEPTH_MAP_SHADER_ID, Handle(_sceneDepthRT.depth.get()));
    context.SetGlobal(
        ShaderConstants::SAVED_DEPTH_INV_PROJ_MATRIX_SHADER_ID, (visible.projection * visible.view).Inverse());
}

} // namespace Kvd::Helion
