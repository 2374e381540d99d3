#pragma once
#include "Helion/Atlas/AtlasLayoutBitStruct.h"
#include "Helion/Atlas/TextureCollection.h"

namespace Kvd::Helion {

struct TextureHandle {
    const RawTexture* texture; // nullptr for an empty slot
    Vector2Int position;       // in pixels of its layer's atlas
};

struct LayerLayout {
    std::vector<TextureHandle> handles; // one for each slot
    RawTexture resultingTexture;
    BlockFormat format = BlockFormat::None;
    int32_t divider = 1;
    int32_t mipOffset = 0; // how many levels of the sources are skipped
};

// Builds atlases by copying the blocks of textures, level by level, without decoding them.
class ByteLevelTextureCombiner {
public:
    explicit ByteLevelTextureCombiner(int32_t maxSize) : _maxSize(maxSize) {}

    // Returns a layout for each layer, or none if a texture does not fit.
    std::vector<LayerLayout> FitTextureCollection(const String& atlasPrefix, const TextureCollection& collection,
        AtlasLayoutBitStruct& atlasLayout, int32_t sourceMipOffset) const;
    // Copies the handles' textures into the resulting texture, which is created if it has no data yet. Throws a
    // FormatException for a format that can't be copied.
    void PackTextures(const String& atlasPrefix, LayerLayout& layout) const;

private:
    const int32_t _maxSize; // the side of layer 0 in pixels
};

} // namespace Kvd::Helion
