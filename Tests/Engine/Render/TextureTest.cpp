#include "Render/Texture.h"

#include "Files/Folders.h"
#include "Support/TempFolder.h"

#include <gtest/gtest.h>

TEST(TextureTest, ReadsFreedPixelsAgainUnlessTheyWereChanged) {
    const Tests::TempFolder content;
    Folders::SetCurrent({"", "", "", content.Path()});
    std::vector<uint8_t> pixels = {255, 0, 0, 255, 0, 255, 0, 128};
    RawPicture{2, 1, pixels}.Save(content / "Drawn/Dots.raw");
    Texture texture("Dots");
    EXPECT_EQ(texture.Pixels(), pixels);
    texture.FreePixels();
    EXPECT_EQ(texture.Pixels(), pixels);

    texture.FreePixels();
    constexpr std::array<uint8_t, 4> dot = {1, 2, 3, 4};
    texture.Write(0, 0, 1, 1, dot);
    std::ranges::copy(dot, pixels.begin());
    texture.FreePixels();
    EXPECT_EQ(texture.Pixels(), pixels);
}
