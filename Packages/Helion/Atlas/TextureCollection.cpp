#include "Helion/Atlas/TextureCollection.h"

#include "Diagnostics/Log.h"
#include "Text/AnyText.h"
#include "Types/Describe.h"

namespace Kvd::Helion {

DESCRIBE(BlockFormat, VALUES(None, RGBA32, DXT1, DXT5, BC7, DXT1Crunched, DXT5Crunched, PVRTC_RGB2, PVRTC_RGBA2) VALUES(
                          PVRTC_RGB4, PVRTC_RGBA4, ETC_RGB4, ETC2_RGB, ETC2_RGBA1, ETC2_RGBA8, ETC2_RGBA8Crunched,
                          ASTC_4x4, ASTC_5x5) VALUES(ASTC_6x6, ASTC_8x8, ASTC_10x10, ASTC_12x12))

TextureCollection::TextureCollection(int32_t layerCount, int32_t slotCount, bool useMipsToFit)
    : layerCount(layerCount), slotCount(slotCount), useMipsToFit(useMipsToFit), _textures(layerCount * slotCount),
      _formats(layerCount), _sizeDividers(layerCount) {
    _sizeDividers.at(0) = 1;
}

bool TextureCollection::AddTexture(int32_t layer, int32_t slot, const RawTexture& texture) {
    if (GetLayerFormat(layer) == BlockFormat::None) SetLayerTextureFormat(layer, texture.format);
    if (layer > 0 && !GetTexture(0, slot)) {
        LOG(Error, "Adding layer {0} texture without texture in layer 0. May lead to incorrect scale detection.",
            layer);
        return false;
    }
    if (GetLayerDivider(layer) == 0)
        SetMinorLayerSizeFactor(layer, GetTexture(0, slot)->width / std::max(texture.width, 1));
    if (const String fault = FindFault(layer, slot, texture); fault != nullptr) {
        LOG(Error, fault);
        return false;
    }
    _textures.at(slot + layer * slotCount) = &texture;
    return true;
}

String TextureCollection::FindFault(int32_t layer, int32_t slot, const RawTexture& source) const {
    using enum BlockFormat;
    // Crunched data has no blocks that could be copied.
    if (std::ranges::count(std::array{None, DXT1Crunched, DXT5Crunched, ETC2_RGBA8Crunched}, source.format))
        return Format("Texture {0} format {1} is unsupported.", source.name, ToText(Any(source.format)));
    if (source.format != GetLayerFormat(layer)) return "Texture format is invalid for " + source.name;
    if (source.width != source.height || !std::has_single_bit(uint32_t(source.width)))
        return "Texture should be square and POT.";
    const int32_t divider = GetLayerDivider(layer);
    if (layer > 0 && source.width * divider != GetTexture(0, slot)->width)
        return Format(
            "Additional layer texture should be of size {0}", GetTexture(0, slot)->width / std::max(divider, 1));
    return useMipsToFit && source.mipCount == 0 ? "Texture should have mips." : String();
}

} // namespace Kvd::Helion
