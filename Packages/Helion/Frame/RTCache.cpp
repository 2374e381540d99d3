#include "Helion/Frame/RTCache.h"

#include "Helion/Frame/ShaderConstants.h"
#include "Text/Format.h"

namespace Kvd::Helion {

RTData RTData::Create(const String& id, Vector2Int size, bool hasColor, bool hasDepth) {
    const auto make = [&](bool isWanted, TextureFormat format) {
        return isWanted ? std::make_unique<Texture>(id, size.x, size.y, format) : nullptr;
    };
    return {make(hasColor, TextureFormat::Color), make(hasDepth, TextureFormat::Depth)};
}

RTData RTData::CreateShadowMap(RenderContext& context, const String& id, int32_t size) {
    context.SetKeyword(ShaderConstants::USE_HARDWARE_SHADOW_FILTERING_KEYWORD, true); // OpenGL 3.3 always has it
    return {nullptr, std::make_unique<Texture>(id, size, size, TextureFormat::ShadowMap)};
}

Vector2Int RTData::Size() const {
    const Texture* either = color ? color.get() : depth.get();
    return either ? Vector2Int{either->width, either->height} : Vector2Int();
}

int32_t RTCache::Obtain(Vector2Int size, bool hasColor, bool hasDepth) {
    size = {std::max(size.x, 1), std::max(size.y, 1)};
    for (size_t id = 0; id < _cache.size(); id++) {
        auto& [data, inUse] = *_cache[id];
        if (inUse || data.Size() != size || bool(data.color) != hasColor || bool(data.depth) != hasDepth) continue;
        inUse = true;
        return id;
    }
    const String name = Format("CacheRT[{0}]_{1}x{2}", _cache.size(), size.x, size.y);
    _cache.push_back(std::make_unique<Item>(Item{RTData::Create(name, size, hasColor, hasDepth)}));
    return _cache.size() - 1;
}

} // namespace Kvd::Helion
