#include "Helion/Atlas/ByteLevelTextureCombiner.h"

#include "Diagnostics/Log.h"

namespace Kvd::Helion {

namespace {

// How a format stores a mip level. An uncompressed pixel is a block of its own.
struct BlockShape {
    int32_t width, height, bytes;
    bool isZOrder = false;

    Vector2Int BlocksOf(int32_t side) const { return {std::max(side / width, 1), std::max(side / height, 1)}; }
    size_t LevelSize(int32_t side) const { return size_t(BlocksOf(side).x) * BlocksOf(side).y * bytes; }
    size_t OffsetOf(int32_t x, int32_t y, int32_t side) const {
        return (isZOrder ? ZOrderCurve::GetIndex(x, y) : size_t(y) * BlocksOf(side).x + x) * bytes;
    }
};

BlockShape ShapeOf(BlockFormat format) {
    using enum BlockFormat;
    switch (format) {
    case DXT1:
    case ETC_RGB4:
    case ETC2_RGB:
    case ETC2_RGBA1: return {4, 4, 8};
    case DXT5:
    case BC7:
    case ETC2_RGBA8:
    case ASTC_4x4: return {4, 4, 16};
    case PVRTC_RGB2:
    case PVRTC_RGBA2: return {8, 4, 8, true};
    case PVRTC_RGB4:
    case PVRTC_RGBA4: return {4, 4, 8, true};
    case ASTC_8x8: return {8, 8, 16};
    case RGBA32:
    case ASTC_5x5:
    case ASTC_6x6:
    case ASTC_10x10:
    case ASTC_12x12: return {1, 1, 4};
    default: throw FormatException("Invalid texture format.");
    }
}

// Copies each level down to the one that is a single block wide or high, or the last that the source has.
void Blit(const TextureHandle& handle, RawTexture& atlas, const BlockShape& shape, int32_t mipOffset) {
    const std::vector<uint8_t>& source = handle.texture->data;
    int32_t side = handle.texture->width;
    size_t from = 0, to = 0;
    for (int32_t level = 0; level < mipOffset; level++, side /= 2) from += shape.LevelSize(side);
    for (int32_t level = 0; side > 0 && from + shape.LevelSize(side) <= source.size(); level++, side /= 2) {
        const Vector2Int blocks = shape.BlocksOf(side);
        const Vector2Int origin = {handle.position.x / shape.width >> level, handle.position.y / shape.height >> level};
        for (int32_t y = 0; y < blocks.y; y++)
            for (int32_t x = 0; x < blocks.x; x++) {
                const size_t target = to + shape.OffsetOf(origin.x + x, origin.y + y, atlas.width >> level);
                if (target + shape.bytes <= atlas.data.size())
                    std::copy_n(&source[from + shape.OffsetOf(x, y, side)], shape.bytes, &atlas.data[target]);
            }
        if (blocks.x == 1 || blocks.y == 1) break;
        from += shape.LevelSize(side);
        to += shape.LevelSize(atlas.width >> level);
    }
}

} // namespace

std::vector<LayerLayout> ByteLevelTextureCombiner::FitTextureCollection(const String& atlasPrefix,
    const TextureCollection& collection, AtlasLayoutBitStruct& atlasLayout, int32_t sourceMipOffset) const {
    std::vector<LayerLayout> layouts;
    for (int32_t layer = 0; layer < collection.layerCount; layer++)
        layouts.push_back({{}, {}, collection.GetLayerFormat(layer), std::max(collection.GetLayerDivider(layer), 1),
            sourceMipOffset});
    for (int32_t slot = 0; slot < collection.slotCount; slot++) {
        const RawTexture* main = collection.GetTexture(0, slot);
        const std::optional<Vector2Int> position =
            main ? atlasLayout.Add(main->width >> sourceMipOffset) : Vector2Int();
        if (!position) {
            LOG(Error, "Can't fit texture to atlas");
            return {};
        }
        for (int32_t layer = 0; LayerLayout & layout : layouts)
            layout.handles.push_back(
                {collection.GetTexture(layer++, slot), {position->x / layout.divider, position->y / layout.divider}});
    }
    for (LayerLayout& layout : layouts) PackTextures(atlasPrefix, layout);
    return layouts;
}

void ByteLevelTextureCombiner::PackTextures(const String& atlasPrefix, LayerLayout& layout) const {
    const BlockShape shape = ShapeOf(layout.format);
    const bool isFallback = shape.width == 1 && layout.format != BlockFormat::RGBA32;
    if (isFallback)
        LOG(Error,
            "This texture format is not supported. Atlas texture is RGBA format, requires a lot of memory and not "
            "optimal. Please change texture format.");
    RawTexture& atlas = layout.resultingTexture;
    if (atlas.data.empty()) {
        const int32_t side = _maxSize / layout.divider;
        atlas = {
            "", side, side, isFallback ? BlockFormat::RGBA32 : layout.format, int32_t(std::bit_width(uint32_t(side)))};
        for (int32_t level = side; level > 0; level /= 2) atlas.data.resize(atlas.data.size() + shape.LevelSize(level));
    }
    const auto differs = [&](const TextureHandle& handle) {
        return handle.texture && handle.texture->format != atlas.format;
    };
    if (!isFallback && std::ranges::any_of(layout.handles, differs))
        return LOG(Error, "Atlas texture format and handle texture format aren't equals");
    atlas.name = atlasPrefix;
    for (const TextureHandle& handle : layout.handles)
        if (handle.texture) Blit(handle, atlas, shape, layout.mipOffset);
}

} // namespace Kvd::Helion
