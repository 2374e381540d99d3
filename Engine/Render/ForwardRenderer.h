#pragma once
#include "Render/DrawHistory.h"
#include "Render/FinishPass.h"
#include "Render/RenderFeature.h"
#include "Render/RenderPipeline.h"

namespace Engine {

// The stock pipeline. It draws each base camera and then the overlay cameras of its stack: opaque items, transparent
// items, and the features at their events.
class ForwardRenderer final : public EngineObject, public RenderPipeline {
public:
    // Loads the settings from a JSON file of these members; the path starts at the content folder.
    explicit ForwardRenderer(const String& path);
    // One without features.
    ForwardRenderer() = default;

    // Returns the asset "Rendering/Forward", or one without features if the content has no such file.
    static ForwardRenderer& Standard();

    int32_t layerMask = -1; // the layers of its own passes; a feature may draw the others
    List<std::unique_ptr<RenderFeature>> features;

    Areas Render(RenderDevice& device, std::span<Camera* const> cameras) override;
    // Draws all of the next pictures, whatever the textures may still show.
    void Forget() { _pictures.clear(); }
    std::vector<std::string_view> PassTags() const override;
    void SetUpQuality(CommandBuffer& commands) override;
    // Records the active features of an event. Other pipelines run them, too.
    void RunFeatures(
        CommandBuffer& commands, RenderPassEvent event, const Camera& camera, const CullingResults& visible) const;
    // Records the map that Shaders/FigureShadows.glsl reads, if the current quality has one. Returns whether it has,
    // and the target must be set again. Other pipelines use it, too.
    bool DrawFigureShadows(CommandBuffer& commands, const CullingResults& visible);

private:
    // What a camera has drawn, and the texture that still shows that.
    struct Picture {
        Handle<const Camera> camera;
        DrawHistory history;
        int32_t texture = 0;
    };

    // Draws, and returns the areas of the target that may look different.
    Areas DrawBase(RenderDevice& device, const Camera& camera, const CommandBuffer::SetTarget& target, bool isAlone);
    // Returns whether figures cast shadows in the current quality.
    bool SetUpShadowMap(CommandBuffer& commands);
    Areas DrawCamera(
        RenderDevice& device, const Camera& camera, const CommandBuffer::SetTarget& target, Picture* picture);

    CommandBuffer _commands, _shadowCommands;
    std::map<int32_t, Picture> _pictures;  // by the ids of their cameras
    const RenderDevice* _device = nullptr; // that has drawn them
    FinishPass _finish;
    std::unique_ptr<Texture> _shadowMap;
};
DESCRIBED(ForwardRenderer)

} // namespace Engine
