#pragma once
#include "Render/Camera.h"
#include "Render/CommandBuffer.h"
#include "Render/Frustum.h"
#include "Render/Light.h"

namespace Engine {

constexpr int32_t LastOpaqueQueue = 2500, LastQueue = 5000;

// The pass tags that the forward renderer draws.
constexpr std::string_view ForwardTag = "Forward", UnlitTag = "Unlit", ShadowCasterTag = "ShadowCaster";

enum class ObjectFilter { All, DynamicOnly, StaticOnly };

// Which of the visible items to draw, and how.
struct DrawSettings {
    std::string_view tag;   // of the shader pass
    int32_t layerMask = -1; // a bit for each layer
    int32_t minQueue = 0, maxQueue = LastQueue;
    bool isFarFirst = false;      // as transparent items need it; otherwise near ones hide what is behind them
    Material* material = nullptr; // replaces their own
    int32_t materialPass = 0;     // of that material
    ObjectFilter objects = ObjectFilter::All;
    const Frustum* frustum = nullptr; // leaves out what is outside of it, where that is known

    static DrawSettings Opaque(std::string_view tag, int32_t layerMask, Material* material = nullptr) {
        return {tag, layerMask, 0, LastOpaqueQueue, false, material};
    }
    static DrawSettings Transparent(std::string_view tag, int32_t layerMask, Material* material = nullptr) {
        return {tag, layerMask, LastOpaqueQueue + 1, LastQueue, true, material};
    }
};

// One draw call that a renderer asks for. What it points to must stay alive until the frame is drawn.
struct DrawItem {
    Mesh* mesh;
    Material* material;
    Matrix toWorld;
    int32_t part = 0;
    const ShaderValues* values = nullptr; // override those of the material
    int32_t layer = 0, sortingOrder = 0;
    float distance = 0;    // along the camera's axis
    bool isStatic = false; // it never moves, so its shadow may be cached
    // A sphere around it; without one, it may be anywhere.
    Vector3 center;
    float radius = std::numeric_limits<float>::max();
    bool isFirst = false; // drawn before all other opaque items, because it hides much of them
};

// What a pipeline needs of a view.
struct ViewOptions {
    // Shader passes with this tag stand in for "Forward", in the shaders that have one.
    std::string_view litTag = ForwardTag;
    // Figures throw shadows in the light of the room's lamps and windows. Otherwise sprites stand for these.
    bool hasRoomLights = false;
    // Draw only what casts a shadow?
    bool hasOnlyCasters = false;
};

class CullingResults;

// Collects renderers that are drawn together, or that depend on each other.
struct RenderBatch {
    virtual ~RenderBatch() = default;
    // Adds the items, once all renderers are collected.
    virtual void Finish(CullingResults& results) = 0;
};

// What one camera sees in one frame.
class CullingResults {
public:
    explicit CullingResults(const Camera& camera, const ViewOptions& options = {});
    // Culls for a view without a camera, such as that of a light.
    CullingResults(const Matrix& view, const Matrix& projection, int32_t cullingMask, const ViewOptions& options = {});

    const ViewOptions options;
    const Matrix view, projection, cameraToWorld;
    const Frustum frustum;
    // Lights that reach the frustum, in the order in which they were enabled; baked ones only with hasRoomLights.
    std::vector<Light*> lights;
    ShaderValues globals; // that renderers set for all shaders of this view, such as its fog

    Vector3 Eye() const { return cameraToWorld.Column(3); }
    float DistanceTo(Vector3 point) const { return -view.TransformPoint(point).z; }

    void Add(const DrawItem& item);
    // Returns this view's batch of the class, created on first use. One batch may fill another as it finishes, if that
    // one was created later.
    template<std::derived_from<RenderBatch> T> T& Batch() {
        for (const auto& batch : _batches)
            if (auto* found = dynamic_cast<T*>(batch.get())) return *found;
        return static_cast<T&>(*_batches.emplace_back(std::make_unique<T>()));
    }

    // Records the items that have a pass with the tag: by queue, then by sorting order, then by distance. Execute the
    // commands before these results are destroyed.
    void Draw(CommandBuffer& commands, const DrawSettings& settings) const;
    const std::vector<DrawItem>& Items() const { return _items; }

private:
    std::vector<DrawItem> _items;
    std::vector<std::unique_ptr<RenderBatch>> _batches;
};

} // namespace Engine
