#pragma once
#include "Helion/Frame/Air.h"
#include "Helion/Frame/FloorMirror.h"
#include "Helion/Frame/Volumetric.h"
#include "Helion/Lights/ILightsAndShadows.h"
#include "Render/RenderPipeline.h"
#include "Streams/CompositeDisposable.h"
#include "Streams/Subject.h"

namespace Kvd::Helion {

// The studio pipeline, with shadows of every kind of light, volumes and post-processing steps. It draws the passes that
// name a camera, and then all other cameras by their depth, into a back buffer that it finally presents. Shaders
// without a pass for it are drawn as by the engine's forward renderer; so are cameras that draw to textures, with all
// they see.
class PipelineBase final : public RenderPipeline {
public:
    // Changes of the configuration's passes and steps apply from the next frame. Throws if it lacks a shader or noise.
    explicit PipelineBase(std::shared_ptr<PipelineConfig> config);
    ~PipelineBase() override;

    const std::shared_ptr<PipelineConfig> config;

    // Makes every pipeline draw its static shadow map anew.
    static const Subject<>& discardStaticShadowMap();

    Areas Render(RenderDevice& device, std::span<Camera* const> cameras) override;
    std::vector<std::string_view> PassTags() const override;
    void SetUpQuality(CommandBuffer& commands) override;

private:
    using Pass = RenderPassesConfiguration::Pass;
    // An active camera in the current frame.
    struct CameraData {
        Camera* camera;
        const CameraInfo* info; // its own, or one of defaults
        std::unique_ptr<CullingResults> cullingResults;
        bool isRenderPass = false;
    };

    // Draws an empty scene, which compiles the programs of the full-screen passes. It does so while there is no camera,
    // such as on a loading screen, where the time that this takes doesn't matter.
    void WarmUp(RenderContext& context);
    void RenderCameras(RenderContext& context, std::span<Camera* const> cameras);
    void CollectCameras(std::span<Camera* const> cameras);
    void DefineVisibility();
    void RenderGame(RenderContext& context);
    // Draws a camera that no pass names.
    void RenderStackingCamera(RenderContext& context, const CameraData& data);
    void RenderPass(RenderContext& context, const CameraData& data, const Pass& pass);
    void RenderGeometry(RenderContext& context, const CameraData& data, const Pass& pass);
    // Does what a pass asks for after its geometry.
    void Finish(RenderContext& context, const CameraData& data, const Pass& pass);
    void RenderUICamera(RenderContext& context, const CameraData& data, bool isLast);
    void ClearingPhase(RenderContext& context, const Camera& camera, ClearMode mode) const;

    RTCache _rtCache;
    Noise _noise;
    const std::unique_ptr<ILightsAndShadows> _lightsAndShadows;
    PostProcess _postProcess;
    Volumetric _volumetric;
    Air _air;
    FloorMirror _floorMirror;
    const Disposable _discarding;

    std::vector<CameraData> _activeCameras; // by depth
    bool _isWarmedUp = false;
};

} // namespace Kvd::Helion
