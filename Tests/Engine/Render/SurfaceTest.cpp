#include "Render/Surface.h"

#include <gtest/gtest.h>

TEST(Surface, DrawsInMemoryWithTheFirstRowOnTop) {
    const auto surface = Surface::OpenInMemory(8, 4);
    surface->Fill(0, 0, 8, 4, {0, 0, 1});
    surface->Fill(2, 3, 1, 1, {1, 0, 0});
    const Picture picture = surface->Read();
    ASSERT_EQ(picture.pixels.size(), 8u * 4 * 4);
    auto pixel = [&](int x, int y) {
        return std::vector(&picture.pixels[(y * 8 + x) * 4], &picture.pixels[(y * 8 + x) * 4 + 4]);
    };
    EXPECT_EQ(pixel(2, 0), (std::vector<uint8_t>{255, 0, 0, 255}));
    EXPECT_EQ(pixel(3, 0), (std::vector<uint8_t>{0, 0, 255, 255}));
    EXPECT_EQ(pixel(2, 3), (std::vector<uint8_t>{0, 0, 255, 255}));
}
