#pragma once
#include "Render/RenderDevice.h"
#include "Render/RenderFeature.h"

namespace Kvd::Helion {

enum class RenderQueueType : int32_t { Opaque, Transparent, All };
DESCRIBED(RenderQueueType)

// Records the commands of all stages in order. Colours go to shaders as they are: the game renders in gamma space.
class RenderContext {
public:
    explicit RenderContext(RenderDevice& device) : _device(device) {}

    CommandBuffer commands;

    // Executes what was recorded.
    void Submit() {
        _device.Execute(commands);
        commands.Reset();
    }

    void SetGlobal(const String& name, ShaderValue value) {
        commands.Add(CommandBuffer::SetValue{name, std::move(value)});
    }
    void SetGlobalColor(const String& name, const Color& color) { SetGlobal(name, std::bit_cast<Vector4>(color)); }
    void SetKeyword(const String& name, bool isOn) { commands.Add(CommandBuffer::SetKeyword{name, isOn}); }

    // Draws the scene's geometry of a queue, with a profiling scope.
    void DrawAll(const CullingResults& visible, RenderQueueType queue, Material* overrideMaterial, int32_t layerMask);

private:
    RenderDevice& _device;
};

// Names the commands that are recorded during its life, for profilers.
class ProfilingScope {
public:
    ProfilingScope(RenderContext& context, const String& name) : _context(context) {
        context.commands.Add(CommandBuffer::BeginScope{name});
    }
    ~ProfilingScope() { _context.commands.Add(CommandBuffer::EndScope{}); }
    ProfilingScope(const ProfilingScope&) = delete;

private:
    RenderContext& _context;
};

// Returns the vector from which shaders compute linear depth: the part of the far plane is 1 / (x * (1 - depth) + y).
inline Vector4 CalcZBufferParams(float near, float far) {
    return {(far - near) / near, 1, (far - near) * far / near, 1 / far};
}
inline Vector4 CalcZBufferParams(const Camera& camera) {
    return CalcZBufferParams(camera.nearClipPlane, camera.farClipPlane);
}

} // namespace Kvd::Helion
