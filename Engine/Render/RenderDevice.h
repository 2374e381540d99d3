#pragma once
#include "Render/CommandBuffer.h"
#include "Render/Surface.h"

namespace Engine {

// Executes command buffers at once. Targets, cameras, keywords and values stay set for the next buffer.
class RenderDevice {
public:
    virtual ~RenderDevice() = default;
    virtual void Execute(const CommandBuffer& commands) = 0;

    // While these are set, they stand for the screen, so that its picture outlasts the frame.
    Handle<Texture> screen, screenDepth;

    // Returns a device for a surface, which must outlive it.
    static std::unique_ptr<RenderDevice> Open(const Surface& surface);
    // Returns false in a program that draws nothing, which can then skip work that only serves the picture.
    static bool IsAnyOpen();
    // Returns whether a window is drawn without a graphics card. To compile a shader then takes longer than a frame.
    static bool CompilesSlowly();
    // Returns whether that has taken so long since the start that the driver's cache on the disk must be empty.
    static bool HasColdCache();
};

// Draws nothing, and records each command as a line of text, for tests.
class RecordingDevice final : public RenderDevice {
public:
    void Execute(const CommandBuffer& commands) override;

    List<String> lines;
};

} // namespace Engine
