#pragma once
#include "Render/RenderDevice.h"
#include "Tasks/Async.h"

namespace Engine {

// Records what would be drawn, with stand-ins of the same kinds for all that it is drawn with. Draw draws them on
// workers, in OpenGL contexts of their own. The driver then has the compiled shaders in its cache on the disk, and the
// frame that draws the originals is not held up.
class Rehearsal final : public RenderDevice {
public:
    Rehearsal();

    void Execute(const CommandBuffer& commands) override;

    // Completes when the shaders are compiled. Nothing may be recorded afterwards.
    Async<> Draw();

private:
    class Part;

    std::vector<std::shared_ptr<Part>> _parts; // each for one worker, as threads can't share handles
};

} // namespace Engine
