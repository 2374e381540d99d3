#pragma once
#include "Helion/Atlas/TextureCollection.h"
#include "Render/Texture.h"
#include "Types/Map.h"
#include "Types/Vector.h"

namespace Kvd::Helion {

// A coordinate in the atlas is scale * (the cookie's coordinate + offset). A scale of 0 means that it is not there.
struct CookieAtlasItem {
    Vector2 offset;
    float scale = 0;
};

// Keeps the cookies of spot lights in one atlas, which is rebuilt for each new one; the others keep their places.
class CookieCache {
public:
    explicit CookieCache(int32_t textureCacheSize) : _textureCacheSize(textureCacheSize) {}

    // A cookie that is not square, or does not fit, is logged once and left out.
    CookieAtlasItem GetCookieMatrix(const Texture& cookie);
    // Returns nullptr before the first cookie.
    Texture* GetCookieAtlas() const { return _cookieAtlasTexture.get(); }

private:
    // Returns the place of the last cookie, if it could be added.
    std::optional<Vector2Int> RecreateCookieTextureAtlas();

    const int32_t _textureCacheSize;
    Map<int32_t, CookieAtlasItem> _items; // by the texture's instance id
    std::vector<RawTexture> _cookies;     // those in the atlas
    std::unique_ptr<Texture> _cookieAtlasTexture;
};

} // namespace Kvd::Helion
