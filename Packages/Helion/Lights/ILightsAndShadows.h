#pragma once
#include "Helion/Atlas/CookieCache.h"
#include "Helion/Frame/PipelineConfig.h"
#include "Helion/Lights/StaticShadowMap.h"

namespace Kvd::Helion {

// The stage of lights and shadows, with what its two forms share: the slices of all shadowed lights are square tiles of
// one atlas. A frame calls Clear, CollectShadows for each camera, CalculateShadows, RenderShadowMap, SetupAmbient, and
// then SetupLights for each pass.
class ILightsAndShadows {
public:
    virtual ~ILightsAndShadows() = default;

    virtual void Clear();
    // The results must live until CalculateShadows.
    virtual void CollectShadows(
        const Camera& camera, const CascadeSettings& cascades, const CullingResults& visible) = 0;
    void CalculateShadows();
    void RenderShadowMap(RenderContext& context);
    void SetupAmbient(RenderContext& context, const SceneEnvironment& environment) const;
    // Packs the visible lights for shaders, with the shadows that were prepared for the given camera.
    virtual void SetupLights(
        RenderContext& context, const Camera* cameraWithShadows, const CullingResults& visible) = 0;
    void ResetStaticShadowMap();

protected:
    static constexpr int32_t MAX_SHADOW_CASCADES_COUNT = 4;

    struct VisibleShadow {
        const Camera* camera;
        CascadeSettings cascadeSettings;
        const CullingResults *cullRes, *casters;
        const Light* light;
    };
    struct ShadowData {
        ShadowView view;
        Matrix shadowMatrix; // from the world to the atlas
        Rect viewPort;
        bool isDirectional;
        const CullingResults* casters;
    };
    // What shaders get of a directional light's cascades.
    struct Cascades {
        std::array<Vector4, MAX_SHADOW_CASCADES_COUNT> spheres{};
        std::array<Matrix, MAX_SHADOW_CASCADES_COUNT> matrices{};
        Vector4 Radii() const { return {spheres[0].w, spheres[1].w, spheres[2].w, spheres[3].w}; }
    };

    ILightsAndShadows(const ShadowConfig& shadowConfig, int32_t cookieTextureAtlasSize);

    // Finds what may cast shadows into the view of a camera. What it does not see casts none.
    const CullingResults& CollectCasters(const Camera& camera);
    ObjectFilter MovingCasters() const {
        const bool leavesStaticOut = _shadowConfig.useStaticShadow && !_shadowConfig.useAllGeometryForDynamicShadow;
        return leavesStaticOut ? ObjectFilter::DynamicOnly : ObjectFilter::All;
    }

    // Returns how many tiles an entry reserves, and adds the slices of all entries.
    virtual int32_t SliceCountOf(const VisibleShadow& shadow) const = 0;
    virtual void AddShadows() = 0;

    // Adds so many slices for the entry's light, unless the atlas is full.
    void AddShadow(const VisibleShadow& shadow, int32_t count);
    // Returns the slices of a light's shadow; none when its shadows were not prepared for this camera.
    std::span<const ShadowData> SlicesOf(const Camera* camera, const Light& light) const;
    Cascades CascadesOf(const Camera* camera, const Light& light) const;
    // Returns the matrix from the world to a spot light's cookie in the cookie atlas, if it has one there.
    std::optional<Matrix> CookieMatrixOf(const Light& light);

    static bool CastsShadows(const Light& light) {
        return light.shadowStrength > 0 && light.shadows != LightShadows::None;
    }
    static Vector4 WithW(Vector3 vector, float w) { return {vector.x, vector.y, vector.z, w}; }
    static Vector4 FinalColor(const Light& light, float w);
    // Returns two factors for the squared distance, and two for the cosine; an angle of 0 means no cone.
    static Vector4 CalcAttenuations(float range, float spotAngleDeg);

    const ShadowConfig& _shadowConfig;
    std::vector<std::unique_ptr<const CullingResults>> _casters; // of each camera
    std::vector<VisibleShadow> _visibleShadows;
    std::vector<ShadowData> _activeShadows; // in the order of their tiles
    CookieCache _cookieCache;
    std::optional<StaticShadowMap> _staticShadowMap;

private:
    struct ShadowVal {
        int32_t shadowDataStartId, shadowDataCount;
    };

    Rect GetViewPort(int32_t tile) const;
    ShadowView ViewOf(const VisibleShadow& shadow, int32_t slice, int32_t count) const;

    std::map<std::pair<const Camera*, const Light*>, ShadowVal> _shadowDict;
    const int32_t _shadowMapBorder; // pixels kept free on each side of a tile
    int32_t _shadowMapTileSplit = 1, _shadowMapTileSize = 1;
    RTData _shadowRT;
};

} // namespace Kvd::Helion
