#pragma once
#include "Render/CommandBuffer.h"
#include "Render/Surface.h"

namespace Engine {

// Does what command buffers say, at once. Targets, cameras, keywords and values stay set for the next one.
class RenderDevice {
public:
    virtual ~RenderDevice() = default;
    virtual void Execute(const CommandBuffer& commands) = 0;

    // Draws on a surface, which must live longer.
    static std::unique_ptr<RenderDevice> Open(const Surface& surface);
    // Returns false in a program that draws nothing, which can then skip work that only serves the picture.
    static bool IsAnyOpen();
};

// Draws nothing and writes down what it is told, a line each.
class RecordingDevice final : public RenderDevice {
public:
    void Execute(const CommandBuffer& commands) override;

    List<String> lines;
};

} // namespace Engine
