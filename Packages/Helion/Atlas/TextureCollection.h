#pragma once
#include "Types/String.h"
#include "Types/Type.h"

namespace Kvd::Helion {

enum class BlockFormat : int32_t {
    None,
    RGBA32,
    DXT1,
    DXT5,
    BC7,
    DXT1Crunched,
    DXT5Crunched,
    PVRTC_RGB2,
    PVRTC_RGBA2,
    PVRTC_RGB4,
    PVRTC_RGBA4,
    ETC_RGB4,
    ETC2_RGB,
    ETC2_RGBA1,
    ETC2_RGBA8,
    ETC2_RGBA8Crunched,
    ASTC_4x4,
    ASTC_5x5,
    ASTC_6x6,
    ASTC_8x8,
    ASTC_10x10,
    ASTC_12x12
};
DESCRIBED(BlockFormat)

// A texture's data as the device stores it: all mip levels, one after the other. One in an ASTC format whose blocks
// don't tile a power of two holds decoded RGBA pixels.
struct RawTexture {
    String name;
    int32_t width = 0, height = 0;
    BlockFormat format = BlockFormat::None;
    int32_t mipCount = 1;
    std::vector<uint8_t> data;
};

// The textures of an atlas. Further layers follow the placement of layer 0, at an integer fraction of its size.
class TextureCollection {
public:
    TextureCollection(int32_t layerCount, int32_t slotCount, bool useMipsToFit);

    const int32_t layerCount, slotCount;
    const bool useMipsToFit;

    // Returns false, and logs why, if the texture is refused. It must outlive the collection.
    bool AddTexture(int32_t layer, int32_t slot, const RawTexture& texture);
    const RawTexture* GetTexture(int32_t layer, int32_t slot) const { return _textures.at(slot + layer * slotCount); }

    // A layer's first texture decides these, unless they are set before.
    BlockFormat GetLayerFormat(int32_t layer) const { return _formats.at(layer); }
    void SetLayerTextureFormat(int32_t layer, BlockFormat format) { _formats.at(layer) = format; }
    int32_t GetLayerDivider(int32_t layer) const { return _sizeDividers.at(layer); }
    void SetMinorLayerSizeFactor(int32_t layer, int32_t divider) { _sizeDividers.at(layer) = divider; }

private:
    // Returns an absent string for a texture that fits.
    String FindFault(int32_t layer, int32_t slot, const RawTexture& source) const;

    std::vector<const RawTexture*> _textures;
    std::vector<BlockFormat> _formats;
    std::vector<int32_t> _sizeDividers; // 0 until it is known
};

} // namespace Kvd::Helion
