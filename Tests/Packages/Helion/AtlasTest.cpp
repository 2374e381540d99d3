#include "Helion/Atlas/ByteLevelTextureCombiner.h"
#include "Helion/Atlas/CookieCache.h"
#include "Helion/Atlas/RectPacker.h"
#include "Support/ExpectedLog.h"

#include <gtest/gtest.h>

namespace Kvd::Helion {
namespace {

// Each byte of a level is the number of that level, from 1 on.
RawTexture NumberedLevels(BlockFormat format, int32_t side, int32_t levels) {
    RawTexture texture{"Numbered", side, side, format, levels};
    for (int32_t level = 0; level < levels; level++)
        texture.data.insert(texture.data.end(), (side / 4 >> level) * (side / 4 >> level) * 8, level + 1);
    return texture;
}

TEST(AtlasTest, LayoutFillsItsCellsAlongTheZOrderCurve) {
    AtlasLayoutBitStruct layout(1024);
    const std::pair<int32_t, Vector2Int> cases[] = {
        {256, {0, 0}}, {128, {0, 256}}, {512, {0, 512}}, {64, {0, 384}}, {128, {128, 256}}, {128, {128, 384}}};
    for (const auto& [size, position] : cases) EXPECT_EQ(layout.Add(size), position);
    EXPECT_TRUE(layout.CanFit(std::array{512, 512}));
    EXPECT_FALSE(layout.CanFit(std::array{512, 512, 512}));
    EXPECT_FALSE(AtlasLayoutBitStruct(1024).Add(2048));
    EXPECT_FALSE(AtlasLayoutBitStruct(1).Add(1));
    EXPECT_EQ(ZOrderCurve::GetIndex(3, 5), 27);
    EXPECT_EQ(ZOrderCurve::GetIndex(256, 0), 131072);
}

TEST(AtlasTest, CombinerCopiesTheBlocksOfEachLevelThatTheSourceHas) {
    const Tests::ExpectedLog log{"Texture should be square"};
    for (const auto& [format, secondBlock] :
        {std::pair(BlockFormat::ETC2_RGB, 4 * 16), {BlockFormat::PVRTC_RGB4, 16}}) {
        const RawTexture whole = NumberedLevels(format, 16, 3), cut = NumberedLevels(format, 16, 1);
        TextureCollection collection(1, 2, false);
        EXPECT_FALSE(collection.AddTexture(0, 0, {"Oblong", 16, 8, format}));
        collection.AddTexture(0, 0, whole);
        collection.AddTexture(0, 1, cut);
        AtlasLayoutBitStruct layout(64);
        const LayerLayout layer =
            ByteLevelTextureCombiner(64).FitTextureCollection("Atlas", collection, layout, 0).at(0);
        const std::vector<uint8_t>& data = layer.resultingTexture.data;
        EXPECT_EQ(layer.handles[1].position, (Vector2Int{0, 16}));
        EXPECT_EQ(data[secondBlock * 8], 1);
        EXPECT_EQ(data[16 * 16 * 8], 2);
        EXPECT_EQ(std::ranges::count(data, 1), 2 * 16 * 8);
        EXPECT_EQ(std::ranges::count(data, 2), 4 * 8);
        EXPECT_EQ(std::ranges::count(data, 3), 8);
    }
}

TEST(AtlasTest, BadCookieIsLeftOutAndTheOthersKeepTheirPlaces) {
    const Tests::ExpectedLog log{"must be square", "Can't fit all cookie texture"};
    const auto cookie = [](int32_t width, int32_t height, uint8_t value) {
        return Texture("Cookie", Picture{width, height, std::vector<uint8_t>(width * height * 4, value)});
    };
    CookieCache cache(64);
    const Texture first = cookie(16, 16, 10), oblong = cookie(16, 8, 20), huge = cookie(64, 64, 30),
                  last = cookie(8, 8, 40);
    EXPECT_EQ(cache.GetCookieMatrix(first).scale, 0.25f);
    EXPECT_EQ(cache.GetCookieMatrix(oblong).scale, 0);
    EXPECT_EQ(cache.GetCookieMatrix(huge).scale, 0);
    EXPECT_EQ(cache.GetCookieMatrix(last).offset, (Vector2{0, 2}));
    EXPECT_EQ(cache.GetCookieAtlas()->Pixels()[0], 10);
    EXPECT_EQ(cache.GetCookieAtlas()->Pixels()[16 * 64 * 4], 40);
}

TEST(AtlasTest, RectPackerStrategiesGrowDifferently) {
    const Tests::ExpectedLog log{"could not be placed"};
    std::vector<Rect> rects;
    const auto squares = [&]() -> std::span<Rect> { return rects = {{0, 0, 64, 64}, {0, 0, 64, 64}}; };
    EXPECT_EQ(RectPacker::FitV0(squares(), 0), (Vector2Int{64, 128}));
    EXPECT_EQ(rects[1], (Rect{0, 0.5f, 1, 0.5f}));
    EXPECT_EQ(RectPacker::FitV1(squares(), 64, 0), (Vector2Int{64, 64}));
    EXPECT_EQ(rects[1], (Rect{0, 0, 64, 64}));
    EXPECT_EQ(RectPacker::FitV2(squares(), 128, 0), (Vector2Int{64, 128}));
    EXPECT_EQ(RectPacker::FitV2(squares(), 64, 0), (Vector2Int{128, 64}));
    EXPECT_THROW(RectPacker::FitV2(squares(), 32, 0), Exception);
    rects = {{0, 0, 4, 3}, {0, 0, 6, 3}, {0, 0, 4, 4}};
    EXPECT_EQ(RectPacker::FitV2(rects, 128, 0), (Vector2Int{10, 6})); // and not 6 by 10, which branches off later

    rects.clear();
    for (int32_t i = 0; i < 12; i++) rects.push_back({0, 0, float(5 + i * 37 % 41), float(5 + i * 23 % 31)});
    RectPacker::FitV2(rects, 4096, 2);
    for (size_t i = 0; i < rects.size(); i++) {
        EXPECT_LE(std::max(rects[i].XMax(), rects[i].YMax()), 1.0001f);
        for (size_t k = 0; k < i; k++) EXPECT_FALSE(rects[i].Overlaps(rects[k]));
    }
}

} // namespace
} // namespace Kvd::Helion
