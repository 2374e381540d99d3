#pragma once
#include "Helion/Frame/RenderContext.h"

namespace Kvd::Helion {

// The textures of a render target; either may be missing.
struct RTData {
    std::unique_ptr<Texture> color, depth;

    static RTData Create(const String& id, Vector2Int size, bool hasColor, bool hasDepth);
    // A square depth texture that is compared in hardware when it is sampled.
    static RTData CreateShadowMap(RenderContext& context, const String& id, int32_t size);

    CommandBuffer::SetTarget AsTarget() const { return {color.get(), depth.get()}; }
    Vector2Int Size() const;
};

// Hands out render targets by id and reuses them, so that a frame allocates no textures.
class RTCache {
public:
    static constexpr int32_t INVALID_ID = -1;

    int32_t Obtain(Vector2Int size, bool hasColor, bool hasDepth);
    const RTData& GetRTData(int32_t id) const { return _cache.at(id)->rtData; }
    // The next Obtain may hand it out again; commands that were recorded before still use its content.
    void Release(int32_t id) { _cache.at(id)->inUse = false; }
    // Frees all targets. Ids from before are no longer valid.
    void Clear() { _cache.clear(); }

private:
    struct Item {
        RTData rtData;
        bool inUse = true;
    };

    std::vector<std::unique_ptr<Item>> _cache;
};

} // namespace Kvd::Helion
