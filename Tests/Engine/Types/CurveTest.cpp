#include "Types/Curve.h"

#include <gtest/gtest.h>

TEST(Curve, GoesThroughItsKeysAndStaysAtItsEnds) {
    constexpr float step = std::numeric_limits<float>::infinity();
    // Flat at 1, straight from 2 to 4, then a step.
    const Curve curve{{{1, 10}, {2, 20, 0, 5}, {4, 30, 5, step}, {5, 0}}};
    const struct {
        float time, value;
    } cases[] = {{-3, 10}, {1, 10}, {1.25f, 11.5625f}, {1.5f, 15}, {2, 20}, {2.5f, 22.5f}, {3, 25}, {4, 30},
        {4.99f, 30}, {5, 0}, {100, 0}};
    for (const auto& [time, value] : cases) EXPECT_FLOAT_EQ(curve.Evaluate(time), value) << time;
    EXPECT_EQ(Curve().Evaluate(1), 0);
}
