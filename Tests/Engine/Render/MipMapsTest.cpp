#include "Render/MipMaps.h"

#include <gtest/gtest.h>

TEST(MipMaps, EachPixelIsTheMeanOfFour) {
    using Bytes = std::vector<uint8_t>;
    struct Case {
        const char* name;
        Bytes pixels;
        int32_t width, height, pixelSize;
        Bytes half;
    };
    const Case cases[] = {
        {"colours stay apart", {0, 100, 0, 255, 4, 200, 0, 255, 4, 0, 8, 255, 8, 100, 8, 255}, 2, 2, 4,
            {4, 100, 4, 255}},
        {"an odd column and row are left out", {10, 20, 99, 30, 40, 99, 99, 99, 99}, 3, 3, 1, {25}},
        {"one row", {10, 20, 30, 40}, 4, 1, 1, {15, 35}},
        {"one column", {10, 20, 30, 40}, 1, 4, 1, {15, 35}},
    };
    for (const Case& own : cases)
        EXPECT_EQ(HalvePicture(own.pixels, own.width, own.height, own.pixelSize), own.half) << own.name;
}
