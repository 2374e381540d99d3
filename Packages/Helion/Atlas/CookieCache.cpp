#include "Helion/Atlas/CookieCache.h"

#include "Diagnostics/Log.h"
#include "Helion/Atlas/ByteLevelTextureCombiner.h"

namespace Kvd::Helion {

CookieAtlasItem CookieCache::GetCookieMatrix(const Texture& cookie) {
    if (const CookieAtlasItem* known = _items.Find(cookie.InstanceId())) return *known;
    CookieAtlasItem& item = _items.Add(cookie.InstanceId(), {});
    if (cookie.width != cookie.height || !std::has_single_bit(uint32_t(cookie.width))) {
        LOG(Error, "Texture {0} must be square and size must be power of two", cookie.name);
        return item;
    }
    const BlockFormat format = cookie.format == TextureFormat::Color ? BlockFormat::RGBA32 : BlockFormat::None;
    _cookies.push_back({cookie.name, cookie.width, cookie.height, format, 1, cookie.Pixels()});
    const float side = cookie.width;
    if (const std::optional<Vector2Int> position = RecreateCookieTextureAtlas())
        item = {{position->x / side, position->y / side}, side / _textureCacheSize};
    else
        _cookies.pop_back();
    return item;
}

std::optional<Vector2Int> CookieCache::RecreateCookieTextureAtlas() {
    TextureCollection collection(1, _cookies.size(), false);
    std::vector<int32_t> sizes;
    for (const RawTexture& cookie : _cookies) {
        if (!collection.AddTexture(0, sizes.size(), cookie)) {
            LOG(Error, "Can't add textures to atlas");
            return std::nullopt;
        }
        sizes.push_back(cookie.width);
    }
    AtlasLayoutBitStruct layout(_textureCacheSize);
    if (!layout.CanFit(sizes)) {
        LOG(Error, "Can't fit all cookie texture into one atlas with size {0}", _textureCacheSize);
        return std::nullopt;
    }
    const int32_t side = _textureCacheSize;
    const LayerLayout layer =
        ByteLevelTextureCombiner(side).FitTextureCollection("cookieAtlas", collection, layout, 0).at(0);
    if (!_cookieAtlasTexture) _cookieAtlasTexture = std::make_unique<Texture>(layer.resultingTexture.name, side, side);
    _cookieAtlasTexture->Write(0, 0, side, side, std::span(layer.resultingTexture.data).first(size_t(side) * side * 4));
    return layer.handles.back().position;
}

} // namespace Kvd::Helion
