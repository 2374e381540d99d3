#include "Render/Texture.h"

#include "Files/Folders.h"

#include <gtest/gtest.h>

TEST(TextureTest, ReadsFreedPixelsAgainUnlessTheyWereChanged) {
    Folders::SetCurrent({"", "", "", Folders::FindContent()});
    Texture texture("Patterns/Checks");
    std::vector<uint8_t> pixels = texture.Pixels();
    ASSERT_FALSE(pixels.empty());
    texture.FreePixels();
    EXPECT_EQ(texture.Pixels(), pixels);

    texture.FreePixels();
    constexpr std::array<uint8_t, 4> dot = {1, 2, 3, 4};
    texture.Write(0, 0, 1, 1, dot);
    std::ranges::copy(dot, pixels.begin());
    texture.FreePixels();
    EXPECT_EQ(texture.Pixels(), pixels);
}
